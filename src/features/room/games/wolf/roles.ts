/*
 * Holds the texts and pictures of the roles and turns a role sent by the service into one this
 * program knows.
 */
import { type WolfRole, wolfRoles } from "../../../../../wire/wolf";
import { oneOf } from "../../../../base/read";
import { R } from "./R";

/**
 * The texts are read once, when the module loads, so the resources have to be ready by then.
 * "satisfies" makes a missing role a compile error but keeps the exact type of the entries.
 */
export const roleFacts = {
  seer: {
    name: R.string("room_seer"),
    mark: R.string("room_short_seer"),
    picture: R.imagePath("wolf/role_seek.png"),
    skill: R.string("room_skill_seer"),
  },
  witch: {
    name: R.string("room_witch"),
    mark: R.string("room_short_witch"),
    picture: R.imagePath("wolf/role_witch.png"),
    skill: R.string("room_skill_witch"),
  },
  wolf: {
    name: R.string("room_wolf"),
    mark: R.string("room_short_wolf"),
    picture: R.imagePath("wolf/role_wolf.png"),
    skill: R.string("room_skill_wolf"),
  },
  popular: {
    name: R.string("room_popular"),
    mark: R.string("room_short_popular"),
    picture: R.imagePath("wolf/role_popular.png"),
    skill: R.string("room_skill_popular"),
  },
  guard: {
    name: R.string("room_guard"),
    mark: R.string("room_short_guard"),
    picture: R.imagePath("wolf/role_guard.png"),
    skill: R.string("room_skill_guard"),
  },
  hunter: {
    name: R.string("room_hunter"),
    mark: R.string("room_short_hunter"),
    picture: R.imagePath("wolf/role_hunter.png"),
    skill: R.string("room_skill_hunter"),
  },
} satisfies Record<WolfRole, object>;

/**
 * All roles but the wolf share one goal, so the seer and the villager get the same text.
 */
export const goalOf = (role: WolfRole) => R.string(role === "wolf" ? "room_target_wolf" : "room_target_good");

/**
 * "none" has no entry in the facts above, so code must rule it out before it looks a role up
 * there.
 */
export type PlayerRole = WolfRole | "none";

/** "none" for an unknown role. */
export const toRole = (sent: unknown): PlayerRole => oneOf(wolfRoles, sent) ?? "none";
