import deployment from "../../wire/deployment.json";

/** What the local service writes into its page. */
interface Page {
  /** Of this copy of it: test copies take free ones. */
  ports: { api: number; log: number; room: number; app: number };
  /** An account that the page opens with: the local service puts it here for its own visitors. */
  account?: Record<string, unknown>;
  /** What a test's page finds in its settings. */
  settings?: Record<string, string>;
  /** The local service plays one that knows no `once`. */
  once?: boolean;
}

const block = globalThis.document?.getElementById("start")?.textContent;
export const pageConfig: Page = { ports: { api: 8080, log: 8081, room: 6545, app: 8545 }, ...(block && JSON.parse(block)) };

/** One of the deployment's addresses: a copy of the local service answers on a port of its own. */
export const withPort = (address: string) => (deployment.local ? address.replace(/:\d+/, `:${pageConfig.ports.api}`) : address);

const { local = false, once = local }: { local?: boolean; once?: boolean } = deployment;
/**
 * Whether the service does a request a single time, however often it comes with the same `once`.
 * Where it does not, nothing that costs something may be asked for again by itself.
 */
export const knowsOnce = pageConfig.once ?? once;

export { deployment };
