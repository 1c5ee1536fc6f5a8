import { randomBytes } from "node:crypto";
import type { GameExtra, GameResponse } from "../../../wire/cards";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, next } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { games } from "./games";
import { sendMessage } from "./messages";

interface Invitation {
  rid: string;
  from: number;
  to: number;
  /** In seconds. */
  time: number;
  /** 0: open. 2: declined. 3: accepted. */
  state: number;
}

/** By their tokens, which only the invited one reads. */
const invitations = kept<string, Invitation>("gameInvitations");
const patience = 60;
const seconds = () => Math.floor(now() / 1000);

/** What the inviter's message carries. */
export function invite(from: number, to: number, gameId: string): GameExtra {
  const game = games.get(gameId);
  if (!game) throw new Refusal("游戏已下架");
  const time = seconds();
  for (const [token, old] of invitations) if (time - old.time > 600) invitations.delete(token);
  const [token, rid] = [randomBytes(12).toString("base64url"), `${next("gameInvitation")}`];
  invitations.add(token, { rid, from, to, time, state: 0 });
  return { type: "game", icon: game.icon, name: game.name, rid, time, token };
}

/** The first answer holds, and the inviter hears of it. */
export function respond(me: Account, token: string, accepts: boolean): number {
  const invitation = invitations.get(token);
  if (invitation?.to !== me.uid) throw new Refusal("邀请已失效");
  if (invitation.state) return invitation.state;
  if (seconds() - invitation.time > patience) throw new Refusal("邀请已过期");
  const value = accepts ? 3 : 2;
  invitation.state = value;
  const extra: GameResponse = { type: "game.response", rid: invitation.rid, value };
  const content = `${me.name} ${accepts ? "接受" : "拒绝"}了游戏邀请`;
  sendMessage(me.uid, invitation.from, { type: "info", content, extra: JSON.stringify(extra) });
  return value;
}
