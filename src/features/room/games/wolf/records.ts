import type { Words } from "../../../../../wire/replies";
import type { WolfConfig, WolfPhase, WolfSeat } from "../../../../../wire/wolf";
import { toBool, toInt, toText } from "../../../../base/read";
import type { RoomConfig, RoomPosition } from "../../session/records";
import { toRole } from "./roles";

const phases: WolfPhase[] = [
  "wait",
  "getRole",
  "publishRole",
  "night",
  "nightAction",
  "nightActionKilling",
  "nightAntidote",
  "nightPoison",
  "daytime",
  "daytimePublishDead",
  "daytimeGun",
  "daytimeLastWords",
  "daytimeDesc",
  "daytimeWolfExplode",
  "daytimeStartVote",
  "daytimeVote",
  "daytimeVoteResult",
  "daytimePK",
  "gameEnd",
  "end",
];

/** In any case, and with dots anywhere. */
function toPhase(text: unknown): WolfPhase {
  const wanted = toText(text).replaceAll(".", "").toLowerCase();
  return phases.find((phase) => phase.toLowerCase() === wanted) ?? "wait";
}

/** An observed map as the words it holds. */
const wordsOf = <T>(data: { get(key: string): unknown } | undefined) =>
  new Proxy({} as Words<T>, { get: (_, key) => data?.get(`${String(key)}`) });

export function readGame(config: RoomConfig | undefined) {
  const { wo_state, wo_count, wo_mode } = wordsOf<WolfConfig>(config?.data);
  const phase = toPhase(wo_state);
  return {
    phase,
    isRunning: phase !== "wait" && phase !== "end",
    isNight: phase.startsWith("night"),
    /** Players have the word in turn. */
    isSpeech: phase === "daytimeDesc" || phase === "daytimeLastWords",
    /** The day; 0 is the first night. */
    count: toInt(wo_count, 1),
    /** 1 with a guard, 2 with a hunter, 0 while nobody has chosen. */
    mode: toInt(wo_mode),
  };
}
export type Game = ReturnType<typeof readGame>;

export function readPlayer({ data }: Pick<RoomPosition, "data">) {
  const { wo_origin, wo_role, wo_aid, wo_isDead } = wordsOf<WolfSeat>(data);
  return {
    /** Whose seat it is in the game, also while he is away. */
    origin: toInt(wo_origin),
    role: toRole(wo_role),
    aid: toInt(wo_aid),
    isDead: toBool(wo_isDead),
  };
}
export type Player = ReturnType<typeof readPlayer>;
