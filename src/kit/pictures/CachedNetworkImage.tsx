import { observer } from "mobx-react-lite";
import { type CSSProperties, type ReactNode, useEffect, useState } from "react";
import { CachedImageManager } from "./CachedImageManager";

interface Props {
  /** From `imageUrl`. */
  imageUrl: string;
  /** Given before the picture is here, so that nothing jumps when it comes. */
  width: number | string;
  height?: number | string;
  fit?: CSSProperties["objectFit"];
  /** Without it the picture is decoration and has no name. */
  alt?: string;
  placeholder?: ReactNode;
  errorWidget?: ReactNode;
  /** The old picture stays until the new one is here. */
  keepImageOnUrlChange?: boolean;
}

/** A picture of the service. Rows that show the same one share one transfer. */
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
  // a tap that began before the picture came still belongs to the button around both
  const box = { width, height, objectFit: fit, pointerEvents: "none" } as const;
  if (src) return <img src={src} style={box} alt={alt} decoding="sync" draggable={false} />;
  const instead = state === "error" ? props.errorWidget : props.placeholder;
  return instead ?? <span style={{ ...box, display: "block" }} />;
});
