import { makeAutoObservable, observableRef } from "mobx";
import type { RoomChanges, TeamRoom } from "./homeApi";

const maxRooms = 50;

/** Removes duplicates by `rid`. The later one counts. */
const distinct = (rooms: TeamRoom[]) => [...new Map(rooms.map((room) => [room.rid, room])).values()];

/**
 * The rooms of the home tab, newest first. New ones wait in a queue and appear one by one,
 * but no card moves while the user touches the list or has scrolled it.
 */
export class TeamRooms {
  /** Undefined until the service has responded. */
  shown: readonly TeamRoom[] | undefined = undefined;
  /** The number of the last snapshot from the service. */
  snapshot = 0n;
  /** Counts how often the list was replaced. */
  edition = 0;
  #queue: TeamRoom[] = [];
  /** The newest list, which is shown once the user no longer touches or scrolls. */
  #rooms: readonly TeamRoom[] = [];
  #freeAt = 0;

  constructor() {
    makeAutoObservable(this, { shown: observableRef, snapshot: false }, { autoBind: true });
  }

  /** Replaces the list by the one that the user has requested, even if its snapshot is older. */
  begin({ snapshot, opened }: RoomChanges) {
    this.snapshot = snapshot;
    this.#queue = [];
    this.#rooms = distinct(opened);
    this.shown = this.#rooms;
    this.edition++;
  }

  /** Applies the changes since the last snapshot. Ignores a response that is not newer. */
  follow(news: RoomChanges) {
    if (news.snapshot <= this.snapshot) return;
    if (news.isAll) return this.begin(news);
    this.snapshot = news.snapshot;
    this.#merge(news);
  }

  /**
   * Keeps the cards in place while the user touches or has scrolled the list, and half a second longer, so that his tap hits
   * the right card.
   */
  hold(isHeld: boolean) {
    this.#freeAt = isHeld ? Number.POSITIVE_INFINITY : performance.now() + 500;
  }

  /** Shows the next room of the queue. */
  letIn() {
    if (!this.shown || performance.now() < this.#freeAt) return;
    const next = this.#queue.shift();
    if (next) this.#rooms = [next, ...this.#rooms].slice(0, maxRooms);
    this.shown = this.#rooms;
  }

  #merge({ opened, changed, closed }: RoomChanges) {
    const shown = new Set(this.#rooms.map(({ rid }) => rid));
    const known = distinct([...this.#queue, ...opened]);
    const latest = new Map([...opened, ...changed].map((room) => [room.rid, room]));
    const gone = new Set(closed);
    const update = (rooms: readonly TeamRoom[]) => rooms.map((room) => latest.get(room.rid) ?? room);
    const renew = (rooms: readonly TeamRoom[]) => update(rooms.filter(({ rid }) => !gone.has(rid)));
    this.#queue = renew(known.filter(({ rid }) => !shown.has(rid))).slice(-maxRooms);
    this.#rooms = renew(this.#rooms);
    this.shown = performance.now() < this.#freeAt ? update(this.shown ?? []) : this.#rooms;
  }
}
