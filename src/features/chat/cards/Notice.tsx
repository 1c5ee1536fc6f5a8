import type { MessageContent } from "../../../link/im/MessageContent";
import css from "./cards.module.css";

export const place = "row";

export const read = (_: unknown, { content }: MessageContent) => content || undefined;

/** Something that happened, said by nobody. */
export const View = ({ data }: { data: string }) => <p className={css.notice}>{data}</p>;
