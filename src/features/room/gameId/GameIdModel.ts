import { makeAutoObservable, runInAction } from "mobx";
import type { GameZone } from "../../../../wire/ownRooms";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { showError } from "../../../kit/dialogs/Toast";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { gameZones } from "../../../kit/people/gameZones";
import type { Entry } from "../../../toolkit/PageStack";
import { loadGameId, saveGameId } from "./gameIdApi";
import { R } from "./R";

/** The user's own id in one of the games that rooms play together. */
export class GameIdModel {
  id = "";
  zone: GameZone = "";
  isKnown = false;
  readonly #page: Entry<{ type: string }>;

  constructor(page: Entry<{ type: string }>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
    // what was chosen meanwhile stays
    loadGameId(page.args.type, page.life).then(
      ({ id, zone }) =>
        runInAction(() => {
          this.id ||= id;
          this.zone ||= zone;
          this.isKnown = true;
        }),
      () => {},
    );
  }

  /** Until the service has told what it knows, half of it would wipe out the other half. */
  get canSubmit() {
    return this.isKnown || (this.id !== "" && this.zone !== "");
  }

  async chooseZone() {
    const chosen = await RadioBottomSheet.show(gameZones(), { title: R.string("room_operate_options") });
    if (chosen) runInAction(() => (this.zone = chosen.key));
  }

  async writeId() {
    const id = await openFormScreen({ title: R.string("room_input_gameid"), value: this.id, allowEmpty: false });
    if (id) runInAction(() => (this.id = id));
  }

  /** The page does not wait for it. */
  submit() {
    this.#page.close();
    saveGameId(this.#page.args.type, this).catch(showError);
  }
}
