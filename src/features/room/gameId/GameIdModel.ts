import { makeAutoObservable, runInAction } from "mobx";
import type { GameZone } from "../../../../wire/ownRooms";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { gameZoneOptions } from "../../../kit/people/gameZoneOptions";
import type { Entry } from "../../../toolkit/PageStack";
import { loadGameId, saveGameId } from "./gameIdApi";
import { R } from "./R";

/** The user's own id in an outside game that players of a room play together. */
export class GameIdModel {
  id = "";
  zone: GameZone = "";
  isKnown = false;
  readonly submit: AsyncAction<[]>;

  constructor({ args: { type }, life, close }: Entry<{ type: string }>) {
    this.submit = new AsyncAction(async () => {
      await saveGameId(type, this);
      close();
    });
    makeAutoObservable(this, { submit: false }, { autoBind: true });
    // keeps what the user has entered meanwhile
    loadGameId(type, life).then(
      ({ id, zone }) =>
        runInAction(() => {
          this.id ||= id;
          this.zone ||= zone;
          this.isKnown = true;
        }),
      () => {},
    );
  }

  /** Whether the values can be saved. Needs the stored values or both new ones, as saving only one would erase the other. */
  get canSubmit() {
    return !this.submit.busy && (this.isKnown || (this.id !== "" && this.zone !== ""));
  }

  async chooseZone() {
    const chosen = await RadioBottomSheet.show(gameZoneOptions(), { title: R.string("room_operate_options") });
    if (chosen) runInAction(() => (this.zone = chosen.key));
  }

  async writeId() {
    const id = await openFormScreen({ title: R.string("room_input_gameid"), value: this.id, allowEmpty: false });
    if (id) runInAction(() => (this.id = id));
  }
}
