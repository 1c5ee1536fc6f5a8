import deployment from "../../wire/deployment.json";
import { ownHosts } from "./httpApp";
import type { Ports } from "./listen";

/** The message on the console after the start: the app's address, and what a browser needs to open it. */
export function startupMessage(ports: Ports, platform: NodeJS.Platform) {
  if (!deployment.local)
    return `
  Quorin's service answers on port ${ports.api}, for https://api.${deployment.mainDomain}
  Its people and their login codes: http://localhost:${ports.api}/control
`;
  const hosts = ["api", "websocket", ...ownHosts].map((label) => `${label}.${deployment.mainDomain}`);
  // Safari resolves `localhost`, but no names below it
  const forSafari = `\n  Safari needs this line in /etc/hosts:\n  127.0.0.1 ${hosts.join(" ")}\n`;
  const forPhones = Object.values(ports).map((port) => `adb reverse tcp:${port} tcp:${port}`);
  return `
  Quorin is open: http://${hosts[0]}:${ports.api}
${platform === "darwin" ? forSafari : ""}
  On an Android phone at a USB cable the same address works after
  ${forPhones.join(" && ")}
`;
}
