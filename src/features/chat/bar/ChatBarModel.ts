import { makeAutoObservable, observableRef } from "mobx";
import { hasVisibleText } from "../../../../wire/hasVisibleText";
import { getManager } from "../../../base/managers";
import { Config, type SettingKey, setting } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { pickFile } from "../../../device/pickFile";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { LazySection } from "../../../kit/page/LazySection";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { placePickerUrl } from "../../../link/Location";
import { Permissions } from "../../../link/Permissions";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { SafePromise } from "../../../toolkit/SafePromise";
import type { EmoteItem } from "../emotes/tables";
import { R } from "../R";
import type { ChatTarget } from "../register";
import { chooseTruthKind } from "./chooseTruthKind";
import { MessageSender } from "./MessageSender";
import { RecorderModel } from "./RecorderModel";

const draftOf = (uid: number, type: "private" | "group", target: number) =>
  setting(`chat.draft.${uid}.${type}.${target}`, { of: "phone", secret: false });

/** The panels that can open below the field, in place of the keyboard. */
export type PanelName = "emote" | "voice" | "game" | "light" | "extend";

/** The input bar of a conversation. Text that was not sent stays in the field, also after a restart. */
export class ChatBarModel {
  text: string;
  panel: PanelName | undefined = undefined;
  /** The content of a panel whose code is loaded separately. */
  content: LazySection | undefined = undefined;
  readonly outbox: MessageSender;
  readonly recorder: RecorderModel;
  readonly #life: AbortSignal;
  readonly #draft: SettingKey;
  /** Texts that have left the field but are not yet stored as messages. */
  #leaving: readonly string[] = [];
  #keeping: ReturnType<typeof setTimeout> | undefined;

  constructor(
    lines: ChatLines,
    readonly place: ChatTarget,
  ) {
    const { type, targetId } = place;
    this.#life = lines.life;
    this.outbox = new MessageSender(lines);
    this.#draft = draftOf(Session.uid, type, targetId);
    this.text = Config.get(this.#draft, "");
    const own = {
      place: false,
      outbox: false,
      recorder: false,
      sendPhoto: false,
      sendPlace: false,
      askTruthQuestion: false,
    } as const;
    makeAutoObservable(this, { ...own, content: observableRef }, { autoBind: true });
    this.recorder = new RecorderModel((clip) => this.outbox.voice(clip).catch(showError), lines.life);
  }

  write(text: string) {
    this.text = text;
    this.#keep();
  }

  /** Stores the draft once the typed character is drawn, even if the chat is closed by then. */
  #keep() {
    clearTimeout(this.#keeping);
    this.#keeping = setTimeout(() => {
      const draft = [...this.#leaving, this.text].filter(Boolean).join("\n");
      if (draft) Config.set(this.#draft, draft);
      else Config.delete(this.#draft);
    }, 50);
  }

  /** Opens a panel, or closes it if it is open. */
  open(panel: PanelName) {
    const isOpen = panel === this.panel;
    this.close();
    if (isOpen) return;
    this.panel = panel;
    if (panel === "emote" || panel === "game" || panel === "light")
      this.content = new LazySection(`chat/${panel}`, this.#life, this);
  }

  close() {
    if (!this.panel) return;
    this.panel = undefined;
    this.content?.close();
    this.content = undefined;
    this.recorder.release(); // sends what was recorded until then
  }

  /** Empties the field at once for the next message. A text that could not be stored comes back. */
  send(): SafePromise;
  async send() {
    const { text } = this;
    if (!text) return;
    if (!hasVisibleText(text)) return Toast.show(R.string("chat_blank"));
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

  readonly sendPhoto = new AsyncAction(async () => {
    this.close();
    const file = await pickFile("image/*");
    if (file) await this.outbox.photo(file);
  });

  readonly sendPlace = new AsyncAction(async () => {
    if (platform === "android" && !(await abortIfLeft(Permissions.requestLocationPermissions())))
      return void Permissions.openSettings();
    const { location, name } = toObject(await getManager("main").openLocationPickScreen(placePickerUrl()));
    if (location) await this.outbox.place(toText(location), toText(name));
  });

  /** Sends a truth question, whose text the service writes. */
  readonly askTruthQuestion = new AsyncAction(async () => {
    this.close();
    const kind = await chooseTruthKind();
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
