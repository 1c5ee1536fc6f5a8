import { useEffect } from "react";
import { eventCenter } from "../../base/events";
import { R } from "../../base/R";
import { Picture } from "../pictures/Picture";
import css from "./ErrorData.module.css";

interface Props {
  message: string;
  /** Tries again. */
  onTap?: (() => unknown) | undefined;
  /** Nothing went wrong, there is just nothing: a tap is not asked for. */
  empty?: boolean;
}

/** Stands where a list or a page has nothing to show, or could not be loaded. Once there is a line again it tries by itself. */
export function ErrorData({ message, onTap, empty }: Props) {
  useEffect(() => {
    if (!onTap || empty) return;
    const life = new AbortController();
    addEventListener("online", () => onTap(), { signal: life.signal });
    // of a bad line, or a service that was away, no browser tells
    eventCenter.addListener("Websocket.Event.Connect", (status) => status === "Open" && onTap(), life.signal);
    return () => life.abort();
  }, [onTap, empty]);
  const content = (
    <>
      <Picture src={R.imagePath("nodata.png")} width={124.5} height={100} />
      <span>{message}</span>
    </>
  );
  if (!onTap) return <div className={css.place}>{content}</div>;
  return (
    <button type="button" className={css.place} onClick={() => onTap()}>
      {content}
      {!empty && <span className={css.again}>{R.string("base_tap_retry")}</span>}
    </button>
  );
}
