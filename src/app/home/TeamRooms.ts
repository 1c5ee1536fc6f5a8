import { makeAutoObservable, observableRef } from "mobx";
import type { RoomNews, TeamRoom } from "./homeApi";

const most = 50;

/** One card a room, whatever the service sends twice. The later one holds. */
const distinct = (rooms: TeamRoom[]) => [...new Map(rooms.map((room) => [room.rid, room])).values()];

/** The rooms of the start page, newest first. Those that open later queue up and come in one by one. */
export class TeamRooms {
  /** Undefined until the service has answered. */
  shown: readonly TeamRoom[] | undefined = undefined;
  /** The last state of the service that is known here. */
  snapshot = 0;
  /** Counts the times that the list began anew. */
  edition = 0;
  #queue: TeamRoom[] = [];

  constructor() {
    makeAutoObservable(this, { shown: observableRef, snapshot: false }, { autoBind: true });
  }

  apply(news: RoomNews) {
    if (!news.isAll && news.snapshot <= this.snapshot) return;
    this.snapshot = news.snapshot;
    if (news.isAll) this.#begin(news.opened);
    else this.#follow(news);
  }

  /** The next one comes in. */
  letIn() {
    const next = this.#queue.shift();
    if (next) this.shown = [next, ...(this.shown ?? [])].slice(0, most);
  }

  #begin(rooms: TeamRoom[]) {
    this.#queue = [];
    this.shown = distinct(rooms);
    this.edition++;
  }

  #follow({ opened, changed, closed }: RoomNews) {
    const shown = new Set(this.shown?.map(({ rid }) => rid));
    const known = distinct([...this.#queue, ...opened]);
    const latest = new Map([...opened, ...changed].map((room) => [room.rid, room]));
    const gone = new Set(closed);
    const renew = (rooms: readonly TeamRoom[]) =>
      rooms.filter(({ rid }) => !gone.has(rid)).map((room) => latest.get(room.rid) ?? room);
    this.#queue = renew(known.filter(({ rid }) => !shown.has(rid))).slice(-most);
    this.shown = renew(this.shown ?? []);
  }
}
