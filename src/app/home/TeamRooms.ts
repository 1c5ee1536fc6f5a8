import { makeAutoObservable, observableRef } from "mobx";
import type { RoomNews, TeamRoom } from "./homeApi";

const most = 50;

/** One card a room, whatever the service sends twice. The later one holds. */
const distinct = (rooms: TeamRoom[]) => [...new Map(rooms.map((room) => [room.rid, room])).values()];

/**
 * The rooms of the start page, newest first. Those that open later queue up and come in one by one.
 * While somebody holds the list no card changes its place.
 */
export class TeamRooms {
  /** Undefined until the service has answered. */
  shown: readonly TeamRoom[] | undefined = undefined;
  /** The last state of the service that is known here. */
  snapshot = 0n;
  /** Counts the times that the list began anew. */
  edition = 0;
  #queue: TeamRoom[] = [];
  /** What will be shown once nobody holds the list. */
  #rooms: readonly TeamRoom[] = [];
  #freeAt = 0;

  constructor() {
    makeAutoObservable(this, { shown: observableRef, snapshot: false }, { autoBind: true });
  }

  /** The list as the user has asked for it, whatever was known before. */
  begin({ snapshot, opened }: RoomNews) {
    this.snapshot = snapshot;
    this.#queue = [];
    this.#rooms = distinct(opened);
    this.shown = this.#rooms;
    this.edition++;
  }

  /** What has happened since. Some services send the whole list each time: where nothing is new in it, its reader keeps his place. */
  follow(news: RoomNews) {
    if (news.snapshot <= this.snapshot) return;
    if (news.isAll) return this.begin(news);
    this.snapshot = news.snapshot;
    this.#merge(news);
  }

  /** A finger lies on the list, or its reader has left the top. The tap that ends a touch still finds its card. */
  hold(isHeld: boolean) {
    this.#freeAt = isHeld ? Number.POSITIVE_INFINITY : performance.now() + 500;
  }

  /** The next one comes in. */
  letIn() {
    if (!this.shown || performance.now() < this.#freeAt) return;
    const next = this.#queue.shift();
    if (next) this.#rooms = [next, ...this.#rooms].slice(0, most);
    this.shown = this.#rooms;
  }

  #merge({ opened, changed, closed }: RoomNews) {
    const shown = new Set(this.#rooms.map(({ rid }) => rid));
    const known = distinct([...this.#queue, ...opened]);
    const latest = new Map([...opened, ...changed].map((room) => [room.rid, room]));
    const gone = new Set(closed);
    const update = (rooms: readonly TeamRoom[]) => rooms.map((room) => latest.get(room.rid) ?? room);
    const renew = (rooms: readonly TeamRoom[]) => update(rooms.filter(({ rid }) => !gone.has(rid)));
    this.#queue = renew(known.filter(({ rid }) => !shown.has(rid))).slice(-most);
    this.#rooms = renew(this.#rooms);
    this.shown = performance.now() < this.#freeAt ? update(this.shown ?? []) : this.#rooms;
  }
}
