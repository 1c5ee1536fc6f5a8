import { makeAutoObservable, runInAction } from "mobx";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { ChatRoomData } from "../../room/session";
import { createOwnRoom, loadHotTitles, reopenRoomAs } from "../ownRoomApi";
import { R } from "../R";
import { recentTitles } from "./recentTitles";

/** A popular title that contains the typed text, split before and after it. */
interface RecommendWord {
  word: string;
  left: string;
  center: string;
  right: string;
}

const pageSize = 8;

interface Options {
  type: string;
  /** The room that gets this kind and title, or 0 for a new one. */
  rid: number;
  /** Called with the id of the room that is open now. */
  close(rid: number): void;
}

/** The second step to a new room: its title. Offers popular titles, and the user's earlier ones. */
export class TitleModel {
  title = "";
  /** The user's earlier titles. Read only once, so that submitting a title does not move what is below them. */
  readonly recent = recentTitles.get();
  /** The state of the title's field. "normal": nothing is typed yet, and it looks like a button. */
  display: "normal" | "input" | "recommend" = "normal";
  hotTitles: string[] = [];
  /** The index of the first hot title that is shown. */
  start = 0;
  readonly submit: AsyncAction<[]>;

  constructor({ type, rid, close }: Options, life: AbortSignal) {
    this.submit = new AsyncAction(async () => {
      const { title } = this;
      if (!title.trim()) return Toast.show(R.string("room_set_room_title"));
      const made = await (rid ? this.#modify(rid, type) : this.#create(type));
      if (life.aborted) return;
      Object.assign(ChatRoomData, { isFirstRid: made, isNew: !rid });
      close(made);
    });
    makeAutoObservable(this, { submit: false }, { autoBind: true });
    loadHotTitles(type, life).then((titles) => runInAction(() => (this.hotTitles = titles)), showError);
  }

  /** One page of the hot titles. */
  get hot() {
    return this.hotTitles.slice(this.start, this.start + pageSize);
  }

  get hasMore() {
    return this.hotTitles.length > pageSize;
  }

  get suggestions(): RecommendWord[] {
    const { title } = this;
    return this.hotTitles.flatMap((word) => {
      const at = word.indexOf(title);
      const end = at + title.length;
      return at < 0 ? [] : { word, left: word.slice(0, at), center: title, right: word.slice(end) };
    });
  }

  turnPage() {
    const next = this.start + pageSize;
    this.start = next < this.hotTitles.length ? next : 0;
  }

  begin() {
    this.display = "input";
  }

  cancel() {
    this.display = "normal";
  }

  setText(title: string) {
    this.title = title;
    this.display = title ? "recommend" : "input";
  }

  /** Puts a tapped title into the field, and hides the suggestions. */
  take(title: string) {
    this.title = title;
    this.display = "input";
  }

  #create(type: string) {
    recentTitles.add(this.title);
    return createOwnRoom({ type, subject: this.title });
  }

  async #modify(rid: number, type: string) {
    await reopenRoomAs(rid, { type, name: this.title });
    return rid;
  }
}
