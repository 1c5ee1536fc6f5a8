import { randomBytes } from "node:crypto";
import type { GameExtra, GameResponse } from "../../../wire/cards";
import { type Account, accounts } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { chatGames } from "../chat/chatGames";
import { sendMessage } from "../chat/messages";
import { duels, isDuelPlayer, newDuelId } from "./duels";
import { openLobby } from "./lobby";

interface Invitation {
  rid: string;
  gid: string;
  from: number;
  to: number;
  /** When the invitation was sent, in seconds. */
  time: number;
  /** 0: open. 2: declined. 3: accepted. */
  state: number;
}

/** Invitations by their tokens, which only the invited player can read. */
const invitations = persistentMap<string, Invitation>("gameInvitations");
const patience = 60;

/** Whether `rid` is the id that the last game of these two named for their next one. */
const isAgain = (rid: string, uids: number[]) =>
  [...duels.values()].some((duel) => duel.next === rid && uids.every((uid) => isDuelPlayer(duel, uid))) && !duels.has(rid);

/**
 * Creates an invitation, and returns the card for the inviter's message. `again`: the id that their last game named for the
 * next one.
 */
export function inviteToDuel(from: number, to: number, gameId: string, again = ""): GameExtra {
  const game = chatGames.get(gameId);
  if (!game) throw new Refusal("游戏已下架");
  const time = unixNow();
  for (const [token, old] of invitations) if (time - old.time > 600) invitations.delete(token);
  const token = randomBytes(12).toString("base64url");
  const rid = isAgain(again, [from, to]) ? again : newDuelId();
  const invitation = invitations.add(token, { rid, gid: gameId, from, to, time, state: 0 });
  const asked = [...invitations.values()].find((old) => old.from === to && old.rid === rid && isOpen(old));
  const card: GameExtra = { type: "game", icon: game.icon, name: game.name, rid, time, token };
  if (!asked) return card;
  settle(asked, 3); // both have invited each other, so no response is needed
  invitation.state = 3;
  return { ...card, state: 3 };
}

/** Stores the response and tells the inviter, which updates both cards. */
function settle(invitation: Invitation, value: 2 | 3) {
  invitation.state = value;
  const { rid, gid, from, to } = invitation;
  if (value === 3) openLobby({ rid, gid, players: [from, to], isInvite: true });
  const extra: GameResponse = { type: "game.response", rid, value };
  const content = `${quoteUserText(accounts.find(to).name)}${value === 3 ? "接受" : "拒绝"}了游戏邀请`;
  sendMessage(to, from, { type: "info", content, extra: JSON.stringify(extra) });
}

const isOpen = ({ state, time }: Invitation) => !state && unixNow() - time <= patience;

/** An error for requests whose response has the reason in a field of its own. */
const refusal = (message: string) => new Refusal("", { message });

/** Accepts or declines an invitation. Only the first response counts. */
export function answerInvitation(me: Account, token: string, accepts: boolean): number {
  const invitation = invitations.get(token);
  if (invitation?.to !== me.uid) throw refusal("邀请已失效");
  if (invitation.state) return invitation.state;
  if (unixNow() - invitation.time > patience) throw refusal("邀请已过期");
  const value = accepts ? 3 : 2;
  settle(invitation, value);
  return value;
}
