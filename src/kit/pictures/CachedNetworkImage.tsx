import { observer } from "mobx-react-lite";
import { type CSSProperties, type ReactNode, useEffect, useState } from "react";
import { CachedImageManager } from "./CachedImageManager";

interface Props {
  /** The picture's address, as returned by `imageUrl`. */
  imageUrl: string;
  /** Needed before the picture has loaded, so that nothing moves when it appears. */
  width: number | string;
  height?: number | string;
  fit?: CSSProperties["objectFit"];
  /** Name for screen readers. Without it the picture is decoration. */
  alt?: string;
  placeholder?: ReactNode;
  errorWidget?: ReactNode;
  /** Keeps the old picture until the new one has loaded. */
  keepImageOnUrlChange?: boolean;
}

/** A picture from the service. Rows with the same picture share one download. */
export const CachedNetworkImage = observer(function CachedNetworkImage(props: Props) {
  const { imageUrl, width, height = width, fit = "cover", alt = "", keepImageOnUrlChange = true } = props;
  const manager = CachedImageManager.instance;
  const entry = manager.find(imageUrl);
  const { state } = entry;
  const [last, setLast] = useState<string>();
  if (state === "complete" && last !== imageUrl) setLast(imageUrl);

  useEffect(() => {
    manager.add(entry);
    return () => manager.remove(entry);
  }, [entry]);

  const src = state === "complete" ? imageUrl : state === "loading" && keepImageOnUrlChange ? last : undefined;
  // taps go to the surrounding button, so that one that begins before the picture appears still counts
  const box = { width, height, objectFit: fit, pointerEvents: "none" } as const;
  if (src) return <img src={src} style={box} alt={alt} decoding="sync" draggable={false} />;
  const instead = state === "error" ? props.errorWidget : props.placeholder;
  return instead ?? <span style={{ ...box, display: "block" }} />;
});
