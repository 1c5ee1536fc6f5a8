import deployment from "../../wire/deployment.json";

/** Settings that the local service writes into the page. */
interface Page {
  /** Ports of this copy of the service: copies for tests use free ones. */
  ports: { api: number; log: number; room: number; app: number };
  /** The account to log in with, if the page was opened with a ticket of the local service. */
  account?: Record<string, unknown>;
  /** Initial settings of a test's page. */
  settings?: Record<string, string>;
  /** False if the local service was started with `--plain`. Requests that cost something are then never repeated. */
  once?: boolean;
}

const block = globalThis.document?.getElementById("start")?.textContent;
export const pageConfig: Page = { ports: { api: 8080, log: 8081, room: 6545, app: 8545 }, ...(block && JSON.parse(block)) };

/** A URL of the deployment, with the port on which this copy of the local service listens. */
export const withApiPort = (address: string) =>
  deployment.local ? address.replace(/:\d+/, `:${pageConfig.ports.api}`) : address;

const { local = false, once = local }: { local?: boolean; once?: boolean } = deployment;
/**
 * Whether the service executes a request only once if it arrives again with the same `once` id. If not, never repeat requests
 * that cost something.
 */
export const supportsIdempotency = pageConfig.once ?? once;

export { deployment };
