import { useEffect } from "react";
import { eventCenter } from "../../base/events";
import { R } from "../../base/R";
import { Picture } from "../pictures/Picture";
import css from "./ErrorData.module.css";

interface Props {
  message: string;
  /** Loads again. */
  onTap?: (() => unknown) | undefined;
  /** Whether there is just no data, without a failure. Leaves out the text that asks for a tap. */
  empty?: boolean;
}

/** Replaces a list or page without data, or one that failed to load. Loads again after a reconnect. */
export function ErrorData({ message, onTap, empty }: Props) {
  useEffect(() => {
    if (!onTap || empty) return;
    const life = new AbortController();
    addEventListener("online", () => onTap(), { signal: life.signal });
    // loads again after a reconnect, as browsers don't report that a bad connection or the service has recovered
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
