import { parseUrl } from "../../toolkit/parseUrl";
import { deployment } from "../deployment";

const isIn = (domains: string[], domain: string) =>
  /^[\w.-]+$/.test(domain) && domains.some((one) => domain === one || domain.endsWith(`.${one}`));

export const isHostIn = (domains: string[], url: string) => isIn(domains, parseUrl(url)?.hostname ?? "");

/** Whether a domain is the service's own. Others get no token, and their responses cannot end the login. */
export const isOwnDomain = (domain: string) => isIn(deployment.ownDomains, domain);

export const isOwnHost = (url: string) => isHostIn(deployment.ownDomains, url);

/** Whether the app's pages are or were on this host. Links from before the service moved stay valid. */
export const isAppHost = (url: string) => isOwnHost(url) && /^api\./.test(new URL(url).hostname);

/** Whether a domain leads to this machine, where encryption is not needed. */
export const isLocalDomain = (domain: string) => /(^|\.)localhost$/.test(domain);
