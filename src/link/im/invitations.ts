/*
 * Asks the service for the text or data of an invitation, a question or a call, then sends it as a
 * chat message from the logged-in user. The request comes first, and a message goes out only after
 * the service reports success. Failures, whether reported by the service or thrown on the way, end
 * up as return values: false for a game, a text for the others.
 */
import { R } from "../../base/R";
import { toMap, toText } from "../../base/read";
import { Session } from "../../base/Session";
import { System } from "../../base/System";
import { Xhr } from "../../base/Xhr";
import { MessageContent, SendUser } from "./MessageContent";
import { type ConversationType, Rongcloud } from "./Rongcloud";

const textOf = (error: unknown) => (error instanceof Error ? error.message : `${error}`);

/** Whoever is logged in, as the sender of a message. */
export const me = () => new SendUser(`${Session.uid}`, Session.name ?? "", Session.icon ?? "");

async function say(type: ConversationType, targetId: string, content: string, extra: unknown, push: string) {
  // If `extra` is undefined, JSON.stringify gives undefined too, and toMessage then leaves the
  // field out.
  const message = new MessageContent({ type: "text", user: me(), content, extra: JSON.stringify(extra) });
  return (await Rongcloud.sendMessage(type, targetId, message, push)).messageId;
}

/**
 * Resolves to undefined once the message is stored, else to a text with the reason. `extraOf`
 * picks what travels along as the message's extra.
 */
async function question(
  path: string,
  form: Record<string, string>,
  [type, targetId]: [ConversationType, string],
  extraOf: (data: Record<string, unknown>) => unknown,
): Promise<string | undefined> {
  try {
    const { error, value } = await Xhr.postJson(System.domain + path, form);
    if (error) return `${error}`;
    const { success, msg, data } = toMap(value);
    if (success !== true) return toText(msg);
    // Success without an object as data, such as null or an array, means there is no content to
    // send.
    if (typeof data !== "object" || !data || Array.isArray(data)) return R.string("adversary_hasnt_answer");
    await say(type, targetId, toText(toMap(data).content), extraOf(toMap(data)), R.string("base_truth_word"));
    return undefined;
  } catch (error) {
    return textOf(error);
  }
}

/** Messages whose text the service writes. None of them throws: they answer with what went wrong. */
export const invitations = {
  /** Tells whether the invitation is on its way. */
  async sendGameMessage(targetId: string, gameId: string, rid = ""): Promise<boolean> {
    // An empty id is refused before any request is made.
    if (!targetId || !gameId) return false;
    try {
      const { value } = await Xhr.postJson(`${System.domain}game/invite`, { targetId, gameId, rid }, { throwOnError: true });
      const { success, extra, name } = toMap(value);
      if (success !== true || extra == null) return false;
      const invite = R.string("invite_game_together");
      // The chat shows the bare invitation, while the push text puts the name in front: "Ann"
      // gives "Ann邀你一起玩游戏".
      return (await say("private", targetId, invite, extra, toText(name) + invite)) > 0;
    } catch {
      return false;
    }
  },

  /** Nothing when it was sent, else the reason. */
  sendTruewordMessage: (conversationType: ConversationType, targetId: string, type: string) =>
    question("question/get", { targetId, conversationType, type }, [conversationType, targetId], (data) => data),

  // Sends an empty form, and the message carries just `type` as its extra, not the service's data.
  sendTruewordOpenMessage: (conversationType: ConversationType, targetId: string, type: string) =>
    question("question/openquestion", {}, [conversationType, targetId], () => ({ type })),

  /** What the call needs, or the reason why there is none. */
  async sendVideoMessage(type: ConversationType, targetId: string, video: boolean) {
    try {
      const form = { type, targetId, conn: video ? "video" : "phone" };
      const { value } = await Xhr.postJson(`${System.domain}agora/channel/?version=1`, form, { throwOnError: true });
      const { success, msg, data, extra, name } = toMap(value);
      // Callers tell the outcomes apart by type: a string is a reason, possibly an empty one, and
      // an object is a call.
      if (success !== true) return toText(msg);
      const label = R.string(video ? "base_video_call" : "base_audio_call");
      // For a video call from "Ann" the push text is "Ann正在请求与你[视频通话]". The message is sent before
      // the token is handed out, so if sending fails the caller gets the error's text and no call
      // data.
      const messageId = await say(type, targetId, label, extra, `${toText(name)}${R.string("asking_with_you")}[${label}]`);
      const { token, channelName } = toMap(data);
      return { token: toText(token), channelName: toText(channelName), messageId };
    } catch (error) {
      return textOf(error);
    }
  },
};
