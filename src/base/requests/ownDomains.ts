import { parseUrl } from "../../toolkit/parseUrl";
import { deployment } from "../deployment";

/** The service's own: what goes to others carries no token, and what they answer ends no login. */
export const isOwnDomain = (domain: string) =>
  /^[\w.-]+$/.test(domain) && deployment.ownDomains.some((own) => domain === own || domain.endsWith(`.${own}`));

export const isOwnHost = (url: string) => isOwnDomain(parseUrl(url)?.hostname ?? "");

/** Leads to this very machine, where nothing needs to be encrypted. */
export const isLoopback = (domain: string) => /(^|\.)localhost$/.test(domain);
