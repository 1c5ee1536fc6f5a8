import { randomUUID } from "node:crypto";
import type { Context } from "hono";
import type { CommandName, ImContent } from "../../../wire/im";
import { api } from "../../server/api";
import { registerCommand } from "../../server/control";
import { readBody } from "../../server/form";
import { httpApp } from "../../server/httpApp";
import type { Account } from "../../world/accounts";
import { storeFile } from "../../world/files";
import { mediaContainerOf } from "../../world/mediaContainerOf";
import { Refusal } from "../../world/Refusal";
import { soundDuration } from "../../world/soundDuration";
import { groups, permanentMuteEnd } from "./groups";
import { imTokens } from "./imTokens";
import { sendCommand, sendMessage } from "./messages";

declare module "../../server/control" {
  interface Commands {
    /** Sends a message as any user or system account, without the checks for clients. */
    message(args: { from: number; to: number | { group: number }; content: ImContent | string }): void;
    /** Sends a command to a phone, from the service or another sender. */
    order(args: { to: number | { group: number }; name: CommandName; data: unknown; from?: number }): void;
    /** Creates or changes a group, with all its members and the muted ones. */
    group(args: Parameters<typeof groups.put>[0] & { members?: number[]; muted?: number[] }): void;
  }
}

api("cloud/token", ({ me }) => ({ token: imTokens.issue(me.uid), uid: me.uid }));

const maxBytes = 20 << 20;
/** The limits of a voice message: one minute, with room for high quality and for phones that stop a little late. */
const maxVoice = { bytes: 2 << 20, seconds: 65 };

/** Stores a file for a message and responds with its path. A file without a known audio format must be a picture. */
httpApp.post("/im/media", async (c) => {
  const me = imTokens.account(c.req.header("authorization") ?? "");
  if (!me) return c.text("No such token", 401);
  if (Number(c.req.header("content-length")) > maxBytes) return c.text("Too large", 413);
  try {
    return await takeMedia(c, me);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return c.text(error.message, 429); // too many files for now: the app keeps this one, to send it again
  }
});

async function takeMedia(c: Context, me: Account) {
  const bytes = await readBody(c.req.raw, me);
  const voice = mediaContainerOf(bytes);
  const seconds = voice && soundDuration(bytes);
  if (voice && (bytes.length > maxVoice.bytes || (seconds ?? 0) > maxVoice.seconds)) return c.text("Too long", 413);
  const { reencodePicture } = await import("../../pictures/reencodePicture");
  const picture = voice
    ? undefined
    : await reencodePicture(bytes, me).catch((error) => (error instanceof Refusal ? error : undefined));
  if (picture instanceof Refusal) return c.text(picture.message, 413);
  if (!voice && !picture) return c.text("Neither a picture nor a voice", 415);
  const name = `im/${randomUUID()}.${voice ?? picture?.type}`;
  await storeFile(name, voice ? `audio/${voice}` : `image/${picture?.type}`, picture?.data ?? bytes, me.uid, seconds);
  return c.text(`/storage/${name}`);
}

registerCommand("message", ({ from, to, content }) => void sendMessage(from, to, content));
registerCommand("order", ({ to, name, data, from }) => sendCommand(to, name, data, from));
registerCommand("group", ({ members = [], muted = [], ...group }) => {
  const { id, owner } = groups.put(group);
  const isIn = new Set([owner, ...members]);
  for (const uid of groups.members(id)) if (!isIn.has(uid)) groups.leave(id, uid);
  groups.join(id, ...members);
  for (const uid of groups.members(id)) groups.mute(id, uid, muted.includes(uid) ? permanentMuteEnd : 0);
});
