import {
  type JubenConfig,
  type JubenPhase,
  type JubenRole,
  type JubenStep,
  jubenPhases,
  jubenSteps,
} from "../../../../../wire/juben";
import type { UnknownFields } from "../../../../../wire/replies";
import { System } from "../../../../base/phone/System";
import { toInt, toItems, toList, toObject, toText } from "../../../../base/read";
import { type RoomPosition, toName } from "../../session/records";

const before = jubenPhases.slice(0, jubenPhases.indexOf("readStory"));
/** The steps in which players do something, each with its field on a role. */
const flags = {
  readStory: "read",
  selfIntroduction: "self",
  publicStory: "public",
  oneSearch: "oneSearch",
  twoSearch: "twoSearch",
  threeSearch: "threeSearch",
  meeting: "meeting",
  vote: "vote",
} as const satisfies { [Step in JubenStep]: keyof JubenRole };
export const isPlayStep = (state: JubenPhase | undefined): state is JubenStep => state !== undefined && state in flags;

/** Whether players still choose roles and get ready. Undefined, for a step that the script lacks, counts as later. */
export const isBeforeStart = (state: JubenPhase | undefined) => state !== undefined && before.includes(state);

const toState = (name: unknown) => toName(jubenPhases, name, "wait");

/** The address of a script's picture, which the API's host serves. */
export const scriptPicture = (path: unknown) => (toText(path) ? System.domain + toText(path) : "");

const readRole = (role: UnknownFields<JubenRole>) => ({
  uid: toInt(role.uid),
  position: toInt(role.position, -1),
  rolePosition: toInt(role.rolePosition, -1),
  id: toInt(role.roleId),
  name: toText(role.roleName),
  icon: scriptPicture(role.roleIcon),
  isReady: toInt(role.ready) > 0,
  done: jubenSteps.filter((step) => toInt(role[flags[step]]) > 0),
  /** The number of searches that the player has left. */
  surplus: toInt(role.oneSearchClueSurplus) + toInt(role.twoSearchClueSurplus) + toInt(role.threeSearchClueSurplus),
});
export type ScriptRole = ReturnType<typeof readRole>;

/** All steps of a script: its own between the first and the last ones, which all scripts share. */
function readSteps(steps: unknown): JubenPhase[] {
  const own = toList(steps).flatMap((step) => Object.keys(toObject(step)).map(toState));
  return [...new Set([...before, ...own]), "voteResult", "end"];
}

export interface Script {
  jid: number;
  name: string;
  cover: string;
  /** The step that was finished last. */
  state: JubenPhase;
  steps: JubenPhase[];
  roles: ScriptRole[];
  /** What simulated players have said in the running step. */
  said: { by: string; text: string }[];
}

/** Reads a script. Fields that are not sent keep their values, while it is the same script. */
export function readScript(data: UnknownFields<JubenConfig>, known?: Script): Script {
  const jid = toInt(data.jid);
  const old = known?.jid === jid ? known : undefined;
  const roles = toItems(data.list, (role) => readRole(role));
  const nameOf = (id: number) => (roles.length ? roles : (old?.roles ?? [])).find((role) => role.id === id)?.name ?? "";
  return {
    jid,
    name: toText(data.name),
    cover: scriptPicture(data.cover),
    state: toState(data.state),
    steps: toList(data.steps).length ? readSteps(data.steps) : (old?.steps ?? []),
    roles: roles.length ? roles : (old?.roles ?? []),
    said: toItems(data.said, ({ roleId, text }) => ({ by: nameOf(toInt(roleId)), text: toText(text) })).filter(
      ({ by, text }) => by && text,
    ),
  };
}

/** The step that players see: the one after the last finished. */
export function currentStepOf({ steps, state }: Pick<Script, "steps" | "state">): JubenPhase | undefined {
  const at = steps.lastIndexOf(state);
  return at < 0 ? undefined : steps[Math.min(at + 1, steps.length - 1)];
}

type Placed = Pick<RoomPosition, "position">;

/** Sorts seats by their roles. A seat without a role moves ahead of all before it, which `sort` cannot do. */
export function sortByRole<Seat extends Placed>(seats: readonly Seat[], roles: readonly ScriptRole[]): Seat[] {
  const placeOf = ({ position }: Placed) => roles.findLast((role) => role.position === position)?.rolePosition;
  const staysBefore = (one: Seat, other: Seat) => {
    const [first, second] = [placeOf(one), placeOf(other)];
    return first !== undefined && second !== undefined && first < second;
  };
  const order: Seat[] = [];
  for (const seat of seats) {
    const at = order.findLastIndex((other) => staysBefore(other, seat));
    order.splice(at + 1, 0, seat);
  }
  return order;
}
