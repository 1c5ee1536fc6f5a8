import { stack } from "../../toolkit/stack";
import { sleep } from "../../toolkit/timers";
import { deployment } from "../deployment";
import { storageUrl } from "../media/imageUrl";
import { Config, setting } from "../phone/Config";
import { System } from "../phone/System";
import { fromJson, toInt, toObject, toText } from "../read";
import { md5 } from "./md5";
import { isOwnDomain } from "./ownDomains";
import { Xhr } from "./Xhr";

const movedTo = setting("System.Domain", { of: "phone", secret: false });

function use(domain: string, port: unknown) {
  System.mainDomain = domain;
  System.useCustomPort = toInt(port) > 0;
}

/** Restores the domain of the last change, before any URL is used. */
export function restoreDomain() {
  const { domain, port } = toObject(fromJson(Config.get(movedTo)));
  if (typeof domain === "string" && isOwnDomain(domain) && port !== undefined) use(domain, port);
}

/** Moves the app to another domain of the service if `key` is valid, and opens the start page. Returns whether it moved. */
export async function changeDomain(data: unknown): Promise<boolean> {
  const { domain, port, key } = toObject(data);
  if (typeof domain !== "string" || !isOwnDomain(domain) || domain === System.mainDomain) return false;
  if (md5(domain + toText(port) + deployment.domainCheckSalt) !== key) return false;
  use(domain, port);
  Config.set(movedTo, JSON.stringify({ domain, port }));
  await sleep(1000);
  stack.push("/", {});
  return true;
}

/** Asks the object storage whether the service has moved, as it works even when the service does not. */
export async function followDomainMove() {
  for (let tries = 0; tries < 10; tries++) {
    if (tries) await sleep(6000);
    // without the client's headers, which would need a CORS preflight on a foreign storage
    const { value } = await Xhr.get(storageUrl("blank.png"));
    const record = fromJson(toText(value));
    if (record === undefined) continue;
    const { success, __domain: domain, __port: port, __key: key } = toObject(record);
    if (success === true) await changeDomain({ domain, port, key });
    return;
  }
}
