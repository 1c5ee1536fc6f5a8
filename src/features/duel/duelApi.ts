import type { DuelPlayer as Sent } from "../../../wire/duel";
import type { UnknownFields } from "../../../wire/replies";
import { toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** One of the two players, as a lobby shows him. */
export type LobbyPlayer = ReturnType<typeof readPlayer>;

const readPlayer = ({ uid, icon, name, complete, success, sex, year, credit, title }: UnknownFields<Sent>) => ({
  uid: toInt(uid),
  icon: toText(icon),
  name: toText(name),
  sex: toInt(sex),
  year: toInt(year),
  title: toInt(title),
  credit: Math.min(25, Math.max(0, toInt(credit))),
  complete: toText(complete, "0"),
  success: toText(success, "0"),
});

const readOther = (player: unknown) => {
  const read = readPlayer(toObject(player));
  return read.uid > 0 ? read : undefined;
};

export interface LobbyKey {
  gid: number;
  /** The opponent's uid. 0 for the paying player while his opponent is still sought. */
  to: number;
  token: string;
}

export async function joinLobby({ gid, to, token }: LobbyKey, signal: AbortSignal) {
  const sent = toObject(await ask("game/join", { form: { to, gid, token }, signal }));
  return {
    status: toInt(sent.status),
    name: toText(toObject(sent.game).name),
    voiceToken: toText(sent.agoraToken),
    me: readOther(sent.me),
    to: readOther(sent.to),
    rid: toText(sent.rid),
    gid: toInt(sent.gid),
    token: toText(sent.token),
    timeout: toInt(sent.timeout, 5),
    /** Whether the partner is still in a call, and will come later. */
    isCalling: toInt(sent.calling) > 0,
  };
}

/** Loads the cards of both players once they are matched. */
export async function loadPlayers(uid: number, gid: number, signal: AbortSignal) {
  const { me, to } = toObject(await ask("game/profile", { form: { uid, gid }, signal, tries: 2 }));
  return { me: readOther(me), to: readOther(to) };
}

/** Loads which package is to run, and its settings. */
export async function enterGame(gid: number, rid: string, signal: AbortSignal) {
  const { zip, pathName, params } = toObject(toObject(await ask("game/enter", { form: { gid, rid }, signal })).game);
  return { zip: toText(zip), pathName: toText(pathName), params: toObject(params) as Record<string, unknown> };
}
