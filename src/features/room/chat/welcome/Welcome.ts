import { toInt, toText } from "../../../../base/read";
import { getVipColor } from "../../../../base/words/getVipColor";
import { mountPictureOf } from "../lines/messagePartsOf";
import { R } from "../R";

const boards = { top_week: "room_rank_week", top_month: "room_rank_month", top: "room_rank_total" } as const;
const places = [
  { text: "room_rank_1", medal: "rank1.png", color: "#b88a00", pause: 6000 },
  { text: "room_rank_2", medal: "rank2.png", color: "#858ab3", pause: 5000 },
  { text: "room_rank_3", medal: "rank3.png", color: "#c07c20", pause: 5000 },
] as const;

/** How long a banner stays, in milliseconds: each pair is the highest VIP level and its time. */
const pauses = [
  [5, 1000],
  [10, 1500],
  [15, 2000],
  [20, 2500],
  [30, 3000],
] as const;

/** The visitor's rank among the best three of a board: the week's, else the month's or the total. */
function rankOf(extra: Record<string, unknown>) {
  for (const [key, board] of Object.entries(boards)) {
    const place = places[toInt(extra[key]) - 1];
    if (place) return { ...place, text: R.string(place.text, R.string(board)) };
  }
  return undefined;
}

let count = 0;

/** Reads the welcome banner of a new visitor from his greeting. */
export function readWelcome(extra: Record<string, unknown>) {
  const [title, vip, hot] = [toInt(extra.title), toInt(extra.vip_new), toInt(extra.hotNum)];
  const rank = rankOf(extra);
  const mount = mountPictureOf(extra);
  return {
    id: ++count,
    name: toText(extra.name),
    title,
    vip,
    hot,
    mount,
    rank,
    /** Guests with a high title or a mount get the whole width above the chat. */
    isLarge: title >= 4 || mount !== undefined,
    /** Guests with a rank or a title glide to the left edge. */
    glides: rank !== undefined || title > 0,
    /** The colour behind the white name. Below level 1 `getVipColor` would give white, too. */
    color: rank?.color ?? (vip > 0 ? getVipColor(vip) : "var(--brand)"),
    pause: rank?.pause ?? pauses.find(([level]) => vip <= level)?.[1] ?? 3500,
  };
}

export type Welcome = ReturnType<typeof readWelcome>;
