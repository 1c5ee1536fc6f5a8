import { toObject, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";
import { isWebAddress } from "../../../kit/web/openWeb";

export interface About {
  contact: string;
  /** The official site, if there is one. */
  site?: { prefix: string; text: string; url: string };
}

export async function loadAbout(signal: AbortSignal): Promise<About> {
  const { data, config } = await askReply("account/getMix", { signal });
  const { wechat_text, offical_prefix_text, offical_url_text, offical_url_redirect } = toObject(config);
  const target = toText(offical_url_redirect);
  const url = `${target}?fu=${encodeURIComponent(toText(data))}&uid=${Session.uid}`;
  return {
    contact: toText(wechat_text),
    ...(isWebAddress(target) && { site: { prefix: toText(offical_prefix_text), text: toText(offical_url_text), url } }),
  };
}
