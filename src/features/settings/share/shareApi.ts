import type { RequestFields } from "../../../../wire/requestSchema";
import { toInt, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import type { ShareCard } from "../../../link/outsideApps";

export interface ShareInfo extends ShareCard {
  /** WeChat takes nothing but 1, a web page. */
  type: number;
}

/** The card that invites to a person, to one of his skills (`cid`), or with `tp` 1 to a room. */
export async function loadShare(uid: number, { tp, cid }: { tp?: number; cid?: number } = {}): Promise<ShareInfo> {
  const query: RequestFields["cloud/shareparams"] = { uid, ...(tp !== undefined && { tp }), ...(cid !== undefined && { cid }) };
  const sent = toObject(await ask("cloud/shareparams/", { query }));
  return {
    type: toInt(sent.share),
    title: toText(sent.share_title),
    url: toText(sent.share_url),
    description: toText(sent.share_desc),
    icon: toText(sent.share_icon),
  };
}
