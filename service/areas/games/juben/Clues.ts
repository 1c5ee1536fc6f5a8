/*
 * Hands out the clues of the running script and decides which role may see which. A search takes
 * the first hidden clue of a place and adds it to `state.found` with the finder's role, a public
 * flag and a random code. The other methods read that list: a found clue is visible to its finder
 * until he publishes it, and then to all roles. Collecting gives no access; it only adds the id to
 * the player's own list. Changes to the list and its entries run inside `changeRoom`.
 */
import { randomUUID } from "node:crypto";
import type { Replies } from "../../../../wire/replies";
import type { Account } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { changeRoom } from "../../room/changeRoom";
import type { Juben } from "./Juben";
import type { Clue } from "./script";
import type { FoundClue } from "./state";

/** The clues of a running game, and who may see them. */
export class Clues {
  constructor(readonly game: Juben) {}

  /** How many searches a role has left in a turn. */
  surplusOf(roleId: number, turn: number) {
    const used = this.game.state.found.filter(({ clue, by }) => by === roleId && this.#clue(clue).turn === turn);
    // With 3 searches in turn 1 and one clue of that turn found, 2 are left. Turn 0 looks up index
    // -1, so the result is 0 rather than NaN.
    return Math.max(0, (this.game.script.searches[turn - 1] ?? 0) - used.length);
  }

  /** Clues that are still hidden at a place. */
  hiddenAt(sid: number, turn = this.game.turn) {
    const { script, state } = this.game;
    const isFound = (clue: Clue) => state.found.some(({ clue: id }) => id === clue.id);
    return script.clues.filter((clue) => clue.sid === sid && clue.turn === turn && !isFound(clue));
  }

  search(me: Account, turn: number, sid: number, roleId?: number) {
    const { room, state } = this.game;
    const { role } = this.game.roleOf(me, roleId);
    // `game.turn` is 0 outside the searches, so a request for turn 0 would pass the comparison
    // alone.
    if (!turn || turn !== this.game.turn) throw new Refusal("这个阶段已经结束了");
    if (!this.surplusOf(role.id, turn)) throw new Refusal("本轮的搜证机会已经用完了");
    const [clue] = this.hiddenAt(sid);
    if (!clue) throw new Refusal("这里已经没有线索了");
    const found = { clue: clue.id, by: role.id, isPublic: false, code: randomUUID() };
    changeRoom(room, () => void state.found.push(found));
    return this.#pictureOf(found);
  }

  /** Clues of one place that the player may see. -1: all public ones, -2: his own collection. */
  shownTo(me: Account, sid: number, roleId?: number): Replies["juben/myClues"] {
    const { role, part } = this.game.roleOf(me, roleId);
    // Applied on top of the visibility test below, so neither a place nor -2 reveals a private
    // clue of another role.
    const isAskedFor = ({ clue, isPublic }: FoundClue) => {
      if (sid === -1) return isPublic;
      if (sid === -2) return part.collected.includes(clue);
      return this.#clue(clue).sid === sid;
    };
    return this.game.state.found
      .filter((found) => (found.isPublic || found.by === role.id) && isAskedFor(found))
      .map((found) => ({ id: found.clue, isPublic: found.isPublic ? 1 : 0, info: this.#pictureOf(found) }));
  }

  publish(me: Account, id: number) {
    const found = this.#seenBy(me, id);
    if (found.by !== this.game.roleOf(me).role.id) throw new Refusal("这条线索不是你的");
    changeRoom(this.game.room, () => void (found.isPublic = true));
  }

  /** Adds a clue to the player's own collection. */
  collect(me: Account, id: number) {
    this.#seenBy(me, id);
    const { collected } = this.game.roleOf(me).part;
    if (!collected.includes(id)) changeRoom(this.game.room, () => void collected.push(id));
  }

  byCode(code: string) {
    const found = this.game.state.found.find((one) => one.code === code);
    return found && this.#clue(found.clue);
  }

  /**
   * Ids are positions counted from 1, so the script's clues must stay in the order of their ids.
   */
  #clue = (id: number) => this.game.script.clues[id - 1] as Clue;

  /** The found clue. Refuses if the player may not see it. */
  #seenBy(me: Account, id: number) {
    const { role } = this.game.roleOf(me);
    const found = this.game.state.found.find(({ clue, by, isPublic }) => clue === id && (isPublic || by === role.id));
    if (!found) throw new Refusal("你没有这条线索");
    return found;
  }

  #pictureOf({ clue, code }: FoundClue) {
    const { sid, name, text } = this.#clue(clue);
    const place = this.game.script.scenes.find((scene) => scene.sid === sid)?.name;
    return { name: `${place}·${name}`, text, cover: `juben/paper/${code}.svg` };
  }
}
