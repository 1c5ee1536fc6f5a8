import { helpDesks, houseAccounts, isFamily, isSystemUser } from "../../../wire/houseAccounts";
import { deployment, pageConfig, withApiPort } from "../deployment";
import { trustedImageUrl } from "../media/imageUrl";
import { isLocalDomain } from "../requests/ownDomains";
import { platform } from "./platform";
import { Util } from "./Util";

const serviceAccounts = {
  systemNotify: [100000000],
  notice: [100000015, houseAccounts.dispatcher],
  orderNotify: [houseAccounts.orderNotices],
  online: helpDesks,
  service: [1, 2, 3, 9, 10, 11, 12, 13, 16, 17, 18, 19, 20, 21, 22].map((number) => 100000000 + number),
};

/** The service's URLs and its own accounts. The URLs follow a change of the main domain at once. */
export class System {
  static mainDomain = deployment.mainDomain;
  static useCustomPort = deployment.useCustomPort;
  static userHttps = deployment.userHttps;

  static get domain() {
    return `${System.#scheme}://api.${System.domainPortHttps}/`;
  }
  static get payDomain() {
    return `${System.#scheme}://pay.${System.domainPortHttps}/`;
  }
  static get logDomain() {
    return `${System.#scheme}://log.${System.mainDomain}${System.useCustomPort ? `:${pageConfig.ports.log}` : ""}/`;
  }
  static get webSocketDomain() {
    return `${System.#socketScheme}://websocket.${System.mainDomain}:${pageConfig.ports.room}`;
  }
  static get webSocketKeepDomain() {
    return `${System.#socketScheme}://websocket.${System.mainDomain}:${pageConfig.ports.app}`;
  }
  static get exposureDomain() {
    return Util.isQuorin ? withApiPort(deployment.exposureAddress) : `${System.#scheme}://api.${System.mainDomain}:2355`;
  }
  /** The service's own web pages. They never share a host with the client. */
  static get webDomain() {
    return `${System.#scheme}://pc.${System.domainPortHttps}/`;
  }
  /** The host that offers updates to phone apps. */
  static get upDomain() {
    return `${System.#scheme}://up.${System.domainPortHttps}/`;
  }
  /** The main domain with its port, to build other hosts. */
  static get domainPortHttps() {
    return System.mainDomain + (System.useCustomPort ? `:${pageConfig.ports.api}` : "");
  }
  static get #scheme() {
    return System.userHttps ? "https" : "http";
  }
  /** The scheme for websockets. They are unencrypted only if the service runs on this machine. */
  static get #socketScheme() {
    return isLocalDomain(System.mainDomain) ? "ws" : "wss";
  }

  /** The folder for files that stay on this device. */
  static documentsDirectory = "/documents";

  static getUserSmallIcon = (path: string) => trustedImageUrl(path, "!head375");
  static isAndroid = platform === "android";

  static isSystemUser = isSystemUser;
  /** Whether a group is a family. Other groups have lower ids, and a picture made up of their members' faces. */
  static isFamily = isFamily;
  static isChatSystemNotify = (uid: number) => serviceAccounts.systemNotify.includes(uid);
  static isChatNotice = (uid: number) => serviceAccounts.notice.includes(uid);
  static isChatOrderNotify = (uid: number) => serviceAccounts.orderNotify.includes(uid);
  static isChatOnline = (uid: number) => serviceAccounts.online.includes(uid);
  static isChatService = (uid: number) => serviceAccounts.service.includes(uid);
}
