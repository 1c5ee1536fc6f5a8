import { makeAutoObservable, observableRef } from "mobx";
import { isVisible } from "../../../../wire/isVisible";
import { getManager } from "../../../base/managers";
import { Config, type Setting, setting } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { toMap, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { pickFile } from "../../../device/pickFile";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { Section } from "../../../kit/page/Section";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { pickerUrl } from "../../../link/Location";
import { Permissions } from "../../../link/Permissions";
import { inPlace } from "../../../toolkit/inPlace";
import type { Sure } from "../../../toolkit/Sure";
import type { EmoteItem } from "../emotes/tables";
import { R } from "../R";
import type { ChatPlace } from "../register";
import { chooseQuestion } from "./chooseQuestion";
import { Outbox } from "./Outbox";
import { RecorderModel } from "./RecorderModel";

const draftOf = (uid: number, type: "private" | "group", target: number) =>
  setting(`chat.draft.${uid}.${type}.${target}`, { of: "phone", secret: false });

/** What can stand below the field, in place of the keyboard. */
export type PanelName = "emote" | "voice" | "game" | "light" | "extend";

/** What one writes, takes and says into a conversation. What was not sent waits in the field, also after a restart. */
export class ChatBarModel {
  text: string;
  panel: PanelName | undefined = undefined;
  /** Of a panel that comes with its own code. */
  content: Section | undefined = undefined;
  readonly outbox: Outbox;
  readonly recorder: RecorderModel;
  readonly #life: AbortSignal;
  readonly #draft: Setting;
  /** Lines that left the field and are not in the phone's store yet. */
  #leaving: readonly string[] = [];
  #keeping: ReturnType<typeof setTimeout> | undefined;

  constructor(
    lines: ChatLines,
    readonly place: ChatPlace,
  ) {
    const { type, targetId } = place;
    this.#life = lines.life;
    this.outbox = new Outbox(lines);
    this.#draft = draftOf(Session.uid, type, targetId);
    this.text = Config.get(this.#draft, "");
    const own = { place: false, outbox: false, recorder: false, sendPhoto: false, sendPlace: false, askQuestion: false } as const;
    makeAutoObservable(this, { ...own, content: observableRef }, { autoBind: true });
    this.recorder = new RecorderModel((clip) => this.outbox.voice(clip).catch(showError), lines.life);
  }

  write(text: string) {
    this.text = text;
    this.#keep();
  }

  /** Once the letter is on the screen. The chat may be closed by then. */
  #keep() {
    clearTimeout(this.#keeping);
    this.#keeping = setTimeout(() => {
      const draft = [...this.#leaving, this.text].filter(Boolean).join("\n");
      if (draft) Config.set(this.#draft, draft);
      else Config.delete(this.#draft);
    }, 50);
  }

  /** A second time closes it. */
  open(panel: PanelName) {
    const isOpen = panel === this.panel;
    this.close();
    if (isOpen) return;
    this.panel = panel;
    if (panel === "emote" || panel === "game" || panel === "light") this.content = new Section(`chat/${panel}`, this.#life, this);
  }

  close() {
    if (!this.panel) return;
    this.panel = undefined;
    this.content?.close();
    this.content = undefined;
    this.recorder.release(); // what was said until then is sent
  }

  /** The field is empty at once, for the next line; one that could not even be stored comes back. */
  send(): Sure;
  async send() {
    const { text } = this;
    if (!text) return;
    if (!isVisible(text)) return Toast.show(R.string("chat_blank"));
    this.#leaving = [...this.#leaving, text];
    this.write("");
    try {
      await this.outbox.text(text);
    } catch (error) {
      this.write(text + this.text);
      showError(error);
    }
    this.#leaving = this.#leaving.filter((one) => one !== text);
    this.#keep();
  }

  sendEmote(emote: EmoteItem) {
    this.close();
    this.outbox.emote(emote).catch(showError);
  }

  readonly sendPhoto = new Attempt(async () => {
    this.close();
    const file = await pickFile("image/*");
    if (file) await this.outbox.photo(file);
  });

  readonly sendPlace = new Attempt(async () => {
    if (platform === "android" && !(await inPlace(Permissions.requestLocationPermissions())))
      return void Permissions.openSettings();
    const { location, name } = toMap(await getManager("main").openLocationPickScreen(pickerUrl()));
    if (location) await this.outbox.place(toText(location), toText(name));
  });

  /** The service writes the question. */
  readonly askQuestion = new Attempt(async () => {
    this.close();
    const kind = await chooseQuestion();
    if (!kind) return;
    const { type, targetId } = this.place;
    const send = kind === "true_word_open" ? Im.sendTruewordOpenMessage : Im.sendTruewordMessage;
    const refusal = await send(type, `${targetId}`, kind);
    if (refusal && !this.#life.aborted) Toast.show(refusal);
  });

  async sendGame(id: string) {
    this.close();
    const refusal = await Im.sendGameMessage(`${this.place.targetId}`, id);
    if (refusal !== undefined && !this.#life.aborted) Toast.show(refusal || R.string("chat_request_failed_retry"));
  }
}
