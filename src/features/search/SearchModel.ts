import { makeAutoObservable, observable, observableRef, reaction, runInAction, when } from "mobx";
import { getManager } from "../../base/managers";
import { Query } from "../../kit/loading/Query";
import { loadUserStates } from "../../link/statesApi";
import { userRelations } from "../../link/userRelations";
import { anySignal } from "../../toolkit/anySignal";
import { announceToScreenReader } from "../../toolkit/screenReaderText";
import { sleep } from "../../toolkit/timers";
import { R } from "./R";
import { type Community, type Findings, search } from "./searchApi";

/** How long the user must stop typing before the search starts, in milliseconds. */
const pause = 800;

export class SearchModel {
  text = "";
  /** Undefined while there is no text. */
  findings: Query<Findings> | undefined = undefined;
  /** The room of each followed person, by uid. */
  readonly rooms = observable.map<number, number>();
  readonly #life: AbortSignal;
  #typing = new AbortController();

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { findings: observableRef, rooms: false }, { autoBind: true });
    reaction(
      () =>
        this.findings?.value?.people.map(({ uid }) => uid).filter((uid) => userRelations.isFollowed(uid) && !this.rooms.has(uid)),
      (uids) => uids?.length && this.#lookFor(uids),
      { signal: life },
    );
  }

  setText(text: string) {
    this.text = text;
    this.#typing.abort();
    this.#typing = new AbortController();
    const typing = anySignal(this.#life, this.#typing.signal);
    const quiet = sleep(pause, typing);
    quiet.catch(() => {}); // rejects when the user types on
    this.findings = text
      ? new Query(typing, async (signal) => {
          await quiet;
          return search(text, signal);
        })
      : undefined;
    this.rooms.clear();
  }

  /** Tells a screen reader how much was found, once it is loaded. */
  tell() {
    const { findings } = this;
    const words = () => {
      const answer = findings?.answer;
      if (answer?.is !== "ready") return answer?.is === "failed" ? answer.text : "";
      const { families, groups, people } = answer.value;
      const count = families.length + groups.length + people.length;
      return count ? R.string("search_found", count) : R.string("search_nothing");
    };
    when(
      () => words() !== "",
      () => announceToScreenReader(words()),
      { signal: this.#typing.signal },
    );
  }

  /** Opens a family or a group. Reloads afterwards, because the user may have joined it. */
  async visit(community: Community) {
    await lead(community);
    await this.findings?.refresh();
  }

  /** Loads the rooms of followed people. Without a response the list stays as it is. */
  async #lookFor(uids: number[]) {
    const { signal } = this.#typing;
    const found = await loadUserStates(uids, anySignal(this.#life, signal)).catch(() => undefined);
    if (!found || signal.aborted) return;
    runInAction(() => this.rooms.merge(found.states.map(({ uid, room }) => [uid, room])));
  }
}

/** Opens the chat for members, and the page of the family or group for others. */
const lead = ({ uid, name, state }: Community) =>
  state === "normal"
    ? getManager("chat").openUserChatScreen({ type: "group", targetId: uid, title: name })
    : getManager("fleet").openFleetSettingScreen({ groupId: uid, display: "browse" });
