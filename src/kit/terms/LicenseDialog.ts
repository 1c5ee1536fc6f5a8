import { Config, setting } from "../../base/phone/Config";
import { Constant } from "../../base/phone/Constant";
import { System } from "../../base/phone/System";
import { Util } from "../../base/phone/Util";
import { md5 } from "../../base/requests/md5";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import { fetchPage } from "../web/fetchPage";
import * as LicenseScreen from "./LicenseScreen";
import { R } from "./R";

/** Hash of the text that the user agreed to last. */
const agreedHash = setting("userlicense.md5", { of: "phone", secret: false });

export interface Agreement {
  title: string;
  /** Address of the page. */
  url: string;
  /** The page itself, if it is on the device. */
  html?: string;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/license": { args: Agreement; gives: boolean };
  }
}

// not loaded on demand, or else a slow connection would block the user with an empty dialog
registerScreen("/license", async () => LicenseScreen, { kind: "dialog" });

const copy = "/userlicense.html";
const documents = () => caches.open("documents");
const keepCopy = async (html: string) =>
  (await documents()).put(copy, new Response(html)).catch((error) => console.warn("The user agreement is not kept", error));

const helpUrl = (page: string) => `${System.webDomain}help/${page}`;
/** Address of an agreement on the service's help pages. */
export const licenseUrl = (page: string) => `${helpUrl(page)}?package=${Constant.packageName}`;

/** The user agreement as it was last shown. Works offline, too. */
async function readLicense(): Promise<string> {
  const kept = await (await documents()).match(copy);
  return kept ? kept.text() : (await import("./userlicense.html?raw")).default.replaceAll("%1", Util.appName);
}

async function fetchLicense(): Promise<string> {
  const { html, error } = await fetchPage(helpUrl("protocol")); // `Xhr` adds the package to the query itself
  if (error) console.warn("The user agreement cannot be fetched", error);
  return html;
}

/** The text that the user has to accept now: at the very first start any text, later only a changed one. */
async function newLicense(): Promise<string | undefined> {
  const isFirst = !(await (await documents()).match(copy));
  const latest = await fetchLicense();
  const html = latest || (await readLicense());
  const isNew = latest ? md5(latest) !== Config.get(agreedHash) : isFirst;
  if (isNew || isFirst) await keepCopy(html);
  return isNew ? html : undefined;
}

export const LicenseDialog = {
  /** Shows an agreement. Returns whether the user agrees. */
  ask: async (agreement: Agreement): Promise<boolean> => (await stack.push("/license", agreement)) === true,

  /** Asks for consent at the start, if needed. Opens again after a refusal, or at the next start. */
  async show() {
    const html = await newLicense();
    if (html === undefined) return;
    const agreement = { title: R.string("base_user_privacy_title"), url: licenseUrl("protocol"), html };
    while (!(await LicenseDialog.ask(agreement))) {
      const back = await ConfirmDialog.show({
        title: R.string("base_warm_prompt"),
        text: R.string("you_need_to_agree_user_privacy"),
        positive: R.string("base_go_back"),
        negative: false,
        isBarrierDismissible: false,
      });
      if (!back) return;
    }
    await Config.set(agreedHash, md5(html));
  },
};
