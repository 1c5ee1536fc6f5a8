import type { ConversationType, TruthQuestion } from "../../../wire/im";
import type { RequestFields } from "../../../wire/requestSchema";
import { toObject, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";
import { isRefusal } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import { MessageContent, SendUser } from "./MessageContent";
import { R } from "./R";
import { Rongcloud } from "./Rongcloud";

/** The logged-in user, as the sender of a message. */
export const ownSender = () => new SendUser(`${Session.uid}`, Session.name ?? "", Session.icon ?? "");

async function say(type: ConversationType, targetId: string, content: string, extra: unknown, push: string) {
  const message = new MessageContent({ type: "text", user: ownSender(), content, extra: JSON.stringify(extra) });
  return (await Rongcloud.sendMessage(type, targetId, message, push)).messageId;
}

type Target = [ConversationType, string];

/** Sends a question of the truth game. Returns the reason for a failure, such as an earlier question without an answer. */
async function sendQuestion(to: Target, asked: Promise<{ content: unknown; extra: unknown } | undefined>) {
  try {
    const question = await asked;
    if (!question) return R.string("adversary_hasnt_answer");
    await say(...to, toText(question.content), question.extra, R.string("base_truth_word"));
    return undefined;
  } catch (error) {
    return errorMessageOf(error);
  }
}

async function drawQuestion([conversationType, targetId]: Target, type: TruthQuestion["type"]) {
  const data = toObject(await ask("question/get", { form: { targetId: Number(targetId), conversationType, type } }));
  return data.content ? { content: data.content, extra: data } : undefined;
}

async function drawOpenQuestion(type: TruthQuestion["type"]) {
  const { content } = toObject(await ask("question/openquestion", { form: {} }));
  return content ? { content, extra: { type } } : undefined;
}

/** Messages whose text the service writes. These functions never throw, but return the reason for a failure. */
export const invitations = {
  /** Returns undefined if the invitation was sent, else the service's reason, or "" for other failures. */
  async sendGameMessage(targetId: string, gameId: string, rid = ""): Promise<string | undefined> {
    if (!targetId || !gameId) return "";
    try {
      const { extra, name } = await askReply("game/invite", { form: { targetId: Number(targetId), gameId, rid } });
      if (extra == null) return "";
      const invite = R.string("invite_game_together");
      return (await say("private", targetId, invite, extra, toText(name) + invite)) > 0 ? undefined : "";
    } catch (error) {
      return isRefusal(error) ? error.message : "";
    }
  },

  /** Returns why the question was not sent, or undefined if it was. */
  sendTruewordMessage: (conversationType: ConversationType, targetId: string, type: TruthQuestion["type"]) =>
    sendQuestion([conversationType, targetId], drawQuestion([conversationType, targetId], type)),

  sendTruewordOpenMessage: (conversationType: ConversationType, targetId: string, type: TruthQuestion["type"]) =>
    sendQuestion([conversationType, targetId], drawOpenQuestion(type)),

  /** Returns the data for the call, or the reason for a failure. Invites nobody if the user has given up the call. */
  async sendVideoMessage(type: ConversationType, targetId: string, video: boolean, isWanted = () => true) {
    try {
      const form: RequestFields["agora/channel"] = { type, targetId: Number(targetId), conn: video ? "video" : "phone" };
      const { data, extra, name } = await askReply("agora/channel/", { query: { version: 1 }, form });
      const label = R.string(video ? "base_video_call" : "base_audio_call");
      const push = `${toText(name)}${R.string("asking_with_you")}[${label}]`;
      // no `extra`: the partner has called first, so no invitation is needed
      const messageId = extra && isWanted() ? await say(type, targetId, label, extra, push) : 0;
      const { token, channelName } = toObject(data);
      return { token: toText(token), channelName: toText(channelName), messageId };
    } catch (error) {
      return errorMessageOf(error);
    }
  },
};
