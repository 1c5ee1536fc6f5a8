import { parseUrl } from "../../toolkit/parseUrl";
import { deployment } from "../deployment";

const isIn = (domains: string[], domain: string) =>
  /^[\w.-]+$/.test(domain) && domains.some((one) => domain === one || domain.endsWith(`.${one}`));

export const isHostIn = (domains: string[], url: string) => isIn(domains, parseUrl(url)?.hostname ?? "");

/** The service's own: what goes to others carries no token, and what they answer ends no login. */
export const isOwnDomain = (domain: string) => isIn(deployment.ownDomains, domain);

export const isOwnHost = (url: string) => isHostIn(deployment.ownDomains, url);

/** The app's pages lie there, or did before the service moved: links to them last. */
export const isAppHost = (url: string) => isOwnHost(url) && /^api\./.test(new URL(url).hostname);

/** Leads to this very machine, where nothing needs to be encrypted. */
export const isLocalDomain = (domain: string) => /(^|\.)localhost$/.test(domain);
