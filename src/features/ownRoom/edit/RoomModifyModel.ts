import { makeAutoObservable, observable, runInAction } from "mobx";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { type FormConfig, openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import { ChatRoomData } from "../../room/session";
import { loadRoomSettings, type RoomSettings, saveRoomSettings } from "../ownRoomApi";
import { R } from "../R";
import { roomTags } from "../roomTags";

interface Draft extends RoomSettings {
  isLocked: boolean;
}
type Text = "prefix" | "name" | "description" | "password";

const forms = (): Record<Text, Partial<FormConfig>> => ({
  prefix: { title: R.string("room_input_room_name"), maxLength: 4, tip: R.string("room_input_name_tips") },
  name: { title: R.string("room_input_title") },
  description: { title: R.string("room_play_intro"), type: "textArea" },
  password: { title: R.string("room_input_pwd"), keyboardType: "numeric", maxLength: 4 },
});

/** The modes of the werewolf game. The first one is the default. */
export const wolfModes = [
  { label: R.string("room_mode_protect"), mode: 1 },
  { label: R.string("room_mode_hunter"), mode: 2 },
];

/** The form with which an owner or a manager changes a room. All fields are saved together. */
export class RoomModifyModel {
  readonly draft: Query<Draft>;
  readonly save: AsyncAction<[]>;
  readonly #rid: number;
  readonly #life: AbortSignal;

  constructor({ args, life, close }: Entry<{ rid: number }>) {
    const { rid } = args;
    this.#rid = rid;
    this.#life = life;
    this.draft = new Query(life, async (signal) => {
      const settings = await loadRoomSettings(rid, signal);
      const categories = settings.categories.length ? settings.categories : roomTags;
      return observable({ ...settings, categories, isLocked: settings.password !== "" }, {}, { deep: false });
    });
    this.save = new AsyncAction(async () => {
      const draft = this.draft.value;
      if (!draft || !isComplete(draft)) return;
      const { isLocked: _, ...settings } = draft;
      await saveRoomSettings(rid, settings);
      close();
    });
    makeAutoObservable(this, { draft: false, save: false }, { autoBind: true });
  }

  /** The room, if the user is in it: its running game or its many visitors can prevent a change. */
  get #room() {
    const room = ChatRoomData.instance;
    return room?.rid === this.#rid ? room : undefined;
  }

  #plays(...games: string[]) {
    const { game, config } = this.#room ?? {};
    return game?.isRunning === true && games.includes(config?.game ?? "");
  }

  async write(draft: Draft, field: Text) {
    if (field === "password" && this.#plays("under")) return Toast.show(R.string("room_modify_pwd_on_playing"));
    const text = await openFormScreen({ ...forms()[field], value: draft[field], allowEmpty: false });
    if (text !== undefined && !this.#life.aborted) runInAction(() => (draft[field] = text));
  }

  async chooseCategory(draft: Draft) {
    if (this.#plays("under", "wolf")) return Toast.show(R.string("room_modify_category_on_playing"));
    const chosen = await RadioBottomSheet.show(draft.categories, { title: R.string("room_operate_options") });
    if (chosen && !this.#life.aborted) runInAction(() => (draft.type = chosen.key));
  }

  async chooseMode(draft: Draft) {
    if (this.#plays("wolf")) return Toast.show(R.string("room_modify_mode_on_playing"));
    const chosen = await RadioBottomSheet.show(wolfModes, { title: R.string("room_choose_mode"), showCancel: false });
    if (chosen && !this.#life.aborted) runInAction(() => (draft.mode = chosen.mode));
  }

  /** Locks or unlocks the room in the form, and clears the password. */
  lock(draft: Draft, on: boolean) {
    const { people, online = 0 } = this.#room ?? {};
    if (on && (people ?? online) > 10) return Toast.show(R.string("room_cant_lock_much_people"));
    Object.assign(draft, { isLocked: on, password: "" });
  }
}

function isComplete({ name, isLocked, password }: Draft) {
  const missing = !name ? "room_named_notice" : isLocked && password.length !== 4 ? "room_set_password_notice" : undefined;
  if (missing) Toast.show(R.string(missing));
  return !missing;
}
