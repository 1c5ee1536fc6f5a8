import type { RequestFields } from "../../../../wire/requestSchema";
import { toInt, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import type { ShareCard } from "../../../link/outsideApps";

export interface ShareInfo extends ShareCard {
  /** 1 is a web page, the only type that WeChat takes. */
  type: number;
}

/** Loads the card of a person, of one of his skills (`cid`), or of a room (`tp` is 1). */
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
