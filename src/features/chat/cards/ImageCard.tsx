import { when } from "mobx";
import { getManager } from "../../../base/managers";
import { toDouble, toInt } from "../../../base/read";
import type { MessageContent } from "../../../link/im/MessageContent";
import { pictureUrlOf } from "../../../link/im/pictureUrlOf";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import css from "./cards.module.css";
import { TappableBox } from "./parts/TappableBox";
import { R } from "./R";

interface Photo {
  url: string;
  thumb: string;
  width: number;
  /** Width divided by height. */
  ratio: number;
}

export const place = "bare";

export function read(extra: Record<string, unknown>, message: MessageContent): Photo | undefined {
  const [url = "", thumb = ""] = [message.imageUrl, message.thumb].map(pictureUrlOf);
  const ratio = toDouble(extra.w ?? extra.width) / toDouble(extra.h ?? extra.height);
  const width = Math.min(260, Math.max(40, toInt(extra.width, 120)));
  return url || thumb ? { url, thumb, width, ratio: ratio > 0 && Number.isFinite(ratio) ? ratio : 1 } : undefined;
}

/** Shows the photo until its sender recalls it. */
function show(image: string, message: MessageContent) {
  const isBack = new AbortController();
  const stop = when(
    () => message.type !== "image",
    () => isBack.abort(),
  );
  void getManager("personaldata").openImageViewScreen({ image, until: isBack.signal }).then(stop);
}

export const View = ({ data: { url, thumb, width, ratio }, message }: { data: Photo; message: MessageContent }) => (
  <TappableBox
    className={css.photo}
    style={{ width }}
    onTap={() => show(url || thumb, message)}
    {...sharedElementProps(url || thumb)}
  >
    <img src={thumb || url} alt={R.string("chat_photo")} style={{ aspectRatio: Math.min(2.5, Math.max(0.5, ratio)) }} />
  </TappableBox>
);
