import { makeAutoObservable, reaction } from "mobx";
import { Config } from "../../../base/Config";
import { Session } from "../../../base/Session";
import { pickFile } from "../../../device/pickFile";
import { shrinkPicture } from "../../../device/shrinkPicture";
import { Attempt } from "../../../kit/Attempt";
import { showError } from "../../../kit/Toast";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { me } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";
import { R } from "../R";
import type { Place } from "../register";
import { RecorderModel } from "./RecorderModel";

declare module "../../../base/Config" {
  interface Settings {
    [draft: `chat.draft.${number}.${"private" | "group"}.${number}`]: string;
  }
}

export interface Clip {
  base64: string;
  duration: number;
  uri: string;
}

/** What one writes, takes and says into a conversation. What was not sent waits in the field, also after a restart. */
export class ChatBarModel {
  text: string;
  /** Below the field, in place of the keyboard. */
  panel: "voice" | undefined = undefined;
  readonly recorder: RecorderModel;
  readonly #lines: ChatLines;

  constructor(lines: ChatLines, { type, targetId }: Place) {
    this.#lines = lines;
    const draft = `chat.draft.${Session.uid}.${type}.${targetId}` as const;
    this.text = Config.get(draft, "");
    makeAutoObservable(this, { sendPhoto: false, recorder: false }, { autoBind: true });
    this.recorder = new RecorderModel(this.sendVoice, lines.life);
    const keep = async (text: string) => (text ? Config.set(draft, text) : Config.delete(draft));
    reaction(() => this.text, keep, { delay: 300, signal: lines.life });
  }

  write(text: string) {
    this.text = text;
  }

  open(panel: "voice" | undefined) {
    this.panel = panel === this.panel ? undefined : panel;
    if (!this.panel) this.recorder.release(); // what was said until then is sent
  }

  /** The field is empty at once, for the next line; one that could not even be stored comes back. */
  async send() {
    const { text } = this;
    if (!text.trim()) return;
    this.write("");
    try {
      await this.say(text);
    } catch (error) {
      if (!this.text) this.write(text);
      showError(error);
    }
  }

  async say(text: string) {
    const { type, targetId } = this.#lines;
    await this.#show(Im.sendMessage(type, targetId, new MessageContent({ type: "text", user: me(), content: text }), text));
  }

  readonly sendPhoto = new Attempt(async () => {
    const file = await pickFile("image/*");
    if (!file) return;
    const photo = await shrinkPicture(file, 1080);
    const { width: w, height: h } = await createImageBitmap(photo);
    const message = new MessageContent({ type: "image", user: me(), extra: JSON.stringify({ w, h }) });
    const { type, targetId } = this.#lines;
    await this.#show(Im.sendImageMessage(type, targetId, message, photo, `[${R.string("chat_photo")}]`));
  });

  async sendVoice({ base64, duration, uri }: Clip) {
    const { type, targetId } = this.#lines;
    const message = new MessageContent({ type: "voice", user: me() });
    const push = R.string("chat_friend_send_a_voice");
    await this.#show(Im.sendVoiceMessage(type, targetId, message, base64, duration, uri, push)).catch(showError);
  }

  /** In the chat as soon as it has an id, whatever the line does. */
  #show = async (sent: Promise<number>) => this.#lines.read(await sent);
}
