import { R } from "../R";
import type { PopularRow } from "../rankApi";

/** What a person is popular for. Empty for unknown reasons, and for nobles, who have a badge. */
export function popularityLabel({ fame, level }: Pick<PopularRow, "fame" | "level">): string {
  switch (fame) {
    case "attestation":
    case "chatroom":
      return R.string("rank_certificate");
    case "defend":
      return R.string(level === 1 ? "rank_config_cp" : "rank_sweet");
    default:
      return "";
  }
}
