/*
 * Lists companions for a skill and sends a user to an order room. For home/list the offers from
 * listOffers are cut into pages, and only the rows of the requested page are turned into the wire
 * format. room/idleorderroom first drops the rooms the user can't take a boss seat in, then lets
 * the number of matching companions guide the choice.
 */
import type { ListedCompanion } from "../../../wire/companions";
import { api, publicApi, ReplyWithExtras } from "../../server/api";
import { httpApp } from "../../server/httpApp";
import { stablePage } from "../../server/stablePage";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { isBanned } from "../room/bans";
import { roomsOfType } from "../room/lists";
import { isBossSeat, isVisitorVisible, type Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { suggestedRooms } from "../room/suggestedRooms";
import { offeredSkillsOf } from "./companionSkills";
import { listOffers } from "./listOffers";
import { type CompanionOffer, offersOf } from "./offers";
import { skillCidOfService, unitOf } from "./services";

/**
 * Without a signed-in user the private name is empty. The number behind _id joins user and skill:
 * uid 123 with skill 2 gives 1232. This is unique only while skill numbers stay below 10, since
 * uid 12 with skill 13 and uid 13 with skill 3 would both give 133.
 */
const rowOf = ({ who, skill, price }: CompanionOffer, me: Account | undefined): ListedCompanion => ({
  uid: who.uid,
  icon: who.icon,
  name: who.name,
  _nick: me ? accountRelations.markOf(me.uid, who.uid) : "",
  sign: who.sign,
  online: presence.isOnline(who.uid) ? 1 : 0,
  online_diff: presence.lastSeenAgo(who.uid),
  city: cityOf(who).name,
  in_room: rooms.seenOf(who.uid)?.config.rid ?? 0,
  _cid: skill.cid,
  _name: skill.name,
  _id: numberToSerial(who.uid * 10 + skill.cid),
  _price: price,
  price_unit: unitOf(skill.cid),
  level: skill._level,
  _audio: offeredSkillsOf(who).find(({ cid }) => cid === skill.cid)?.voice ?? "",
});

publicApi("home/list", ({ me, device, platform, form }) => {
  const offers = listOffers(form, me, platform);
  // Skill and rank are part of the name, so lists with different choices don't share one.
  const name = `companions ${form.cid} ${form.rank}`;
  const { rows, more } = stablePage({ me, device }, name, offers, ({ who }) => who.uid, form.page, 20);
  return new ReplyWithExtras(
    rows.map((offer) => rowOf(offer, me)),
    { more },
  );
});

/** Finds an order room with a free boss seat. Rooms with companions for the chosen skill come first. */
api("room/idleorderroom", ({ me, form: { pid = 0 } }) => {
  const isFree = (room: Room) => {
    // The boss seat is the last in the list. It must exist and be empty, and a room with a
    // password or a ban on this user doesn't count as free.
    const boss = room.list.at(-1);
    return boss && !boss.uid && isBossSeat(room, boss.position) && !room.password && !isBanned(room.config.rid, me.uid);
  };
  const companions = offersOf(skillCidOfService(pid));
  // Counts the companions for the skill who are visible visitors of the room; a room without any
  // gets 0 but remains a candidate.
  const countIn = (room: Room) => companions.filter(({ who }) => isVisitorVisible(room, who.uid)).length;
  const [room] = suggestedRooms(me.uid, roomsOfType("order").filter(isFree), countIn);
  if (!room) throw new Refusal("暂时没有空闲的点单房间，请稍后再试");
  return `${room.config.rid}`;
});

/** A skill's picture by its number. */
httpApp.get("/public/static/icon/:file{\\d+\\.png}", (c) =>
  c.redirect(`/storage/skill/${Number.parseInt(c.req.param("file"), 10)}.webp`),
);

/** Two requests that only serve the statistics of a real service, so they do nothing here. */
api("room/enterrecommond", () => {});
httpApp.post("/", (c) => c.json({ success: true }));
