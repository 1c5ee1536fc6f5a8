import { type Account, accounts } from "../../world/accounts";
import { characterOf } from "../../world/character";
import { seededRandom } from "../../world/seededRandom";
import {
  type BotTextSection,
  canFill,
  fillText,
  isNew,
  leastRecentlyHeard,
  noteHeard,
  parseBotTexts,
  type SlotValues,
} from "../../world/texts";
import { answerSmallTalk, startSmallTalk } from "../talk/smallTalk";
import { castFor } from "./castFor";
import { isVisitorVisible, mustSit, type Room, seatOf, visibleVisitors } from "./Room";
import { rolesIn } from "./roomFacts";
import { sayAsBot } from "./sayAsBot";
import happenings from "./texts/happenings.txt?raw";

/** What somebody is about to say. */
interface Speech {
  who: Account;
  words: string;
  /** The line as it stands in the texts: by it people know whether they have heard it. */
  text: string;
  /** When he began to write it, in seconds of this room. */
  since: number;
  /** The real person whom it answers or asks. Once he says something else, it is not said any more. */
  to?: number | undefined;
  /** It belongs to a talk about this and that. */
  isTalk?: boolean;
}

const reactions = new Map(parseBotTexts(happenings).map((part) => [part.name, part]));
const luck = seededRandom("floor");
/** In whole cents: all in the room cheer. */
const great = 20_000;
/** Whoever was told something, or asked, looks for so many seconds whether there is an answer. */
const attention = 60;
/** A talk comes again to nobody on the same day. */
const day = 20 * 3_600_000;

/** `happenings.txt` has a part for each. */
export type RoomHappening =
  | "送礼"
  | "大礼"
  | "来人"
  | "进门"
  | "路过"
  | "没动静"
  | "房主不在"
  | "房主回来"
  | "招呼"
  | "告辞"
  | "上麦"
  | "腾座"
  | "抱麦"
  | "问单"
  | "派单"
  | "接单"
  | "笑"
  | "听完";

interface Reaction {
  facts?: SlotValues;
  most?: number;
  receiver?: Account | undefined;
  actor?: Account | undefined;
}

/** Who speaks in a room, one after the other. People talk of this and that, and react to what happens. */
export class RoomTalk {
  #time = 0;
  #queue: Speech[] = [];
  /** The number of the last line that they listened to. */
  #heard: number;
  #last: Account | undefined;
  #lastAt = 0;
  /** When the next talk begins. */
  #pause = luck.int(1, 20);
  /** What was talked about last. */
  #subject: string | undefined;
  /** It is nothing to laugh at. */
  #isQuiet = false;
  /** Somebody real has said something in the middle of it. Once more, and all turn to him. */
  #isInterrupted = false;
  /** Who spoke to each real person last. */
  readonly #partners = new Map<number, { who: Account; at: number }>();
  /** From 1 to 3: the less is left that is new to those who listen, the longer it has to last. */
  #thrift = 1;
  /** When each real person said something, or was asked, and how long he may be silent next. */
  readonly #silent = new Map<number, { since: number; patience: number }>();
  readonly #sitting = new Set<number>();

  constructor(
    readonly room: Room,
    /** What is talked about here, and what anywhere. */
    readonly own: readonly BotTextSection[],
    readonly shared: readonly BotTextSection[],
  ) {
    this.#heard = room.lines.at(-1)?.messageId ?? 0;
  }

  /** Once a second: hears what happened, and says the next line when it is written. */
  beat() {
    this.#time++;
    if (this.room.play?.isRunning) this.#wait();
    if (this.room.lines.at(-1)?.messageId !== this.#heard) this.#listen();
    if (this.#queue.length) this.#speak();
    else if (this.#time >= this.#pause) this.#begin();
    if (this.#silent.size && this.#time % 5 === 0) this.#lookAround();
  }

  /** A game has the word. Only gifts are thanked for; who plays is not silent, and will not have just sat down. */
  #wait() {
    this.#queue = this.#queue.filter(({ isTalk, to }) => !isTalk && !to);
    this.#pause++;
    for (const silence of this.#silent.values()) silence.since++;
    for (const { uid } of this.room.list) this.#sitting.add(uid);
  }

  /** He has something to say, so he stays. */
  isNeeded = (who: Account) => this.#queue.some((speech) => speech.who === who);

  /** What those say to whom it happened, and up to `most` of the others. Whoever did it says only what is his to say. */
  react(happening: RoomHappening, { facts = {}, most = 1, receiver, actor }: Reaction) {
    const lines = reactions.get(happening)?.lines;
    if (!lines) throw new Error(`Nobody knows what to say: ${happening}`);
    if (!this.#listeners().length && happening !== "房主不在") return;
    const pick = (roles: string, who: Account | undefined, mayRepeat = false) => {
      if (!who?.simulated || !this.room.visitors.has(who.uid)) return;
      const known = { ...characterOf(who), ...facts };
      const isTaken = (text: string) => this.#queue.some((speech) => speech.text === text);
      const mine = lines.filter(({ role, text }) => roles.includes(role) && canFill(text, known) && !isTaken(text));
      const line = leastRecentlyHeard(mine, ({ text }) => text, this.#listeners());
      if (line && (mayRepeat || isNew(line.text, this.#listeners())))
        this.#add({ who, words: fillText(line.text, known), text: line.text });
    };
    pick("收", receiver, true); // thanks are owed
    pick("本", actor);
    const others = this.#people().filter((who) => who !== receiver && who !== actor && who !== this.#last);
    for (let number = 0; number < most && others.length; number++) {
      const [who] = others.splice(luck.int(0, others.length), 1);
      pick(who === this.room.owner ? "主旁" : "旁", who);
    }
  }

  /** Who was asked by a real person comes first, then what happened, then the rest of a talk. */
  #add(speech: Omit<Speech, "since">) {
    const at = this.#queue.findIndex(({ isTalk, to }) => isTalk || (speech.to && !to));
    this.#queue.splice(at < 0 ? this.#queue.length : at, 0, { ...speech, since: this.#time });
  }

  #people = () => [...this.room.visitors.values()].flatMap(({ who }) => (who.simulated ? who : []));
  /** In a crowd those who were here first count. */
  #listeners = () => [...this.room.visitors.values()].flatMap(({ who }) => (who.simulated ? [] : who.uid)).slice(0, 20);

  #listen() {
    const news = this.room.lines.filter(({ messageId }) => messageId > this.#heard);
    this.#heard = this.room.lines.at(-1)?.messageId ?? 0;
    if (!this.#listeners().length) return;
    for (const { content, extra, user } of news) {
      const who = accounts.get(Number(user?.id ?? extra.uid));
      if (!who) continue;
      if (extra.type === "package") this.#thank(who, extra);
      else if (this.room.play?.isRunning) continue;
      else if (extra.type === "notify") this.#greet(who);
      else if (!who.simulated && !("type" in extra)) this.#answer(who, content);
    }
  }

  #greet(who: Account) {
    if (who.simulated) return;
    this.#silent.set(who.uid, { since: this.#time, patience: luck.int(100, 200) });
    // he may come from where the same was told
    this.#queue = this.#queue.filter(({ isTalk, text }) => !isTalk || isNew(text, [who.uid]));
    this.react(who === this.room.owner ? "房主回来" : "来人", { facts: { 客: who.name }, most: luck.int(1, 3) });
    this.#pause = Math.min(this.#pause, this.#time + luck.int(8, 20)); // he would meet the long pause of an empty room
  }

  #thank(from: Account, { uids, gift, giftNumMap }: Record<string, unknown>) {
    const { name, price } = gift as { name: string; price: number };
    const to = (uids as number[]).flatMap((uid) => accounts.get(uid) ?? []);
    const isGreat = price * ((giftNumMap as Record<string, number>)[to[0]?.uid ?? 0] ?? 1) >= great;
    const facts = { 客: from.name, 礼: name };
    for (const who of to.slice(0, 3))
      this.react(isGreat ? "大礼" : "送礼", { facts, most: isGreat && who === to[0] ? 2 : 0, receiver: who, actor: from });
  }

  /** Everybody hears where he is, and no cards are handed round. */
  #facts(who: Account, to: number): SlotValues {
    const { name, background, type } = this.room.config;
    const only = (isSo: boolean) => (isSo ? "" : undefined);
    const here = { 众: "", 厅: name, 唱: only(background === "music"), 开黑: only(type === "king" || type === "chook") };
    return { ...here, ...rolesIn(this.room, who.uid, to), 私: undefined, 话题: this.#subject };
  }

  /** Somebody answers, unless it was meant for another real person. One more may know something of it too. */
  #answer(who: Account, text: string) {
    this.#silent.set(who.uid, { since: this.#time, patience: luck.int(150, 300) });
    const goesOn = !this.#isInterrupted;
    this.#isInterrupted = true;
    this.#queue = this.#queue.filter(({ isTalk, to }) => (isTalk ? goesOn : to !== who.uid));
    this.#pause = this.#time + luck.int(20, 40);
    const isMeant = (other: Account) => !other.simulated && other !== who && text.includes(other.name);
    if (visibleVisitors(this.room).some((visitor) => isMeant(visitor.who))) return;
    const people = this.#people();
    const first = this.#addressee(who, text, people);
    if (!first) return;
    const others = people.filter((one) => one !== first);
    const second = luck.next() < 1 / 2 && others.length ? luck.pickFrom(others) : undefined;
    const words = people.reduce((rest, { name }) => rest.replace(name, ""), text);
    for (const one of second ? [first, second] : [first]) {
      const turn = { isOver: !this.#talksWith(one, who), isSecond: one === second };
      const answer = answerSmallTalk(one, who.uid, words, this.#facts(one, who.uid), turn);
      if (answer) this.#add({ who: one, words: answer.text, text: answer.text, to: who.uid });
    }
  }

  /** Whom he names, else who talks with him, else who spoke last. */
  #addressee(who: Account, text: string, people: readonly Account[]) {
    return (
      people.find(({ name }) => text.includes(name)) ??
      people.find((one) => one === this.room.owner && /房主|主播|主持/.test(text)) ??
      people.find((one) => this.#talksWith(one, who)) ??
      people.find((one) => one === this.#last) ??
      luck.pickFrom(people)
    );
  }

  #talksWith(one: Account, { uid }: Account) {
    const partner = this.#partners.get(uid);
    return partner?.who === one && this.#time <= partner.at + attention;
  }

  #speak() {
    const [speech] = this.#queue;
    if (!speech) return;
    const { who, words, text, since, isTalk, to } = speech;
    if (!this.room.visitors.has(who.uid)) {
      this.#queue = this.#queue.filter((other) => other !== speech && !(isTalk && other.isTalk));
      return;
    }
    const pause = 2 + Math.ceil(words.length / 6) + (who === this.#last && !to ? 8 : 0);
    if (this.#time < Math.max(since, this.#lastAt) + pause) return;
    this.#queue.shift();
    noteHeard(text, this.#listeners());
    sayAsBot(this.room, who, words);
    this.#heard = this.room.lines.at(-1)?.messageId ?? 0;
    this.#last = who;
    this.#lastAt = this.#time;
    if (to) this.#partners.set(to, { who, at: this.#time });
    if (isTalk && !this.#queue.some((other) => other.isTalk)) this.#laugh();
    if (this.#queue.length) return;
    // without anybody real there is talk now and then, so that whoever comes finds some
    this.#pause = this.#time + (this.#listeners().length ? luck.int(15, 50) * this.#thrift : luck.int(300, 900));
  }

  /** Those who listened have a word for it. Laughter may sound the same. */
  #laugh() {
    if (luck.next() < 1 / 3) return;
    const others = this.#people().filter((who) => who !== this.#last);
    const who = luck.next() < 0.4 ? luck.pickFrom(others) : undefined;
    this.react(this.#isQuiet ? "听完" : "笑", {
      facts: { 哈: "哈".repeat(luck.int(1, 9)) },
      most: luck.int(0, 2),
      receiver: who,
    });
  }

  /** A talk that nobody here has heard, once there is somebody for each of its roles. */
  #begin() {
    this.#pause = this.#time + 10;
    const people = this.#people();
    if (people.length > 3) people.pop(); // who has just come listens first
    people.sort(() => luck.next() - 0.5);
    const talk = this.#chooseTalk(people);
    if (!talk) return;
    this.#subject = talk.name;
    this.#isQuiet = talk.words !== undefined;
    this.#isInterrupted = false;
    const cast = castFor(talk.lines, people, this.room.owner);
    for (const { role, text } of talk.lines) {
      const who = cast?.get(role);
      if (who) this.#queue.push({ who, words: fillText(text, characterOf(who)), text, since: this.#time, isTalk: true });
    }
  }

  /** Of those for which there are people the one that was heard longest ago. */
  #chooseTalk(people: readonly Account[]): BotTextSection | undefined {
    const listeners = this.#listeners();
    const isFresh = ({ lines }: BotTextSection) => isNew(lines[0]?.text ?? "", listeners, day);
    const suits = (talk: BotTextSection) => isFresh(talk) && castFor(talk.lines, people, this.room.owner);
    const all = [...this.own, ...this.shared];
    this.#thrift = 3 - (2 * all.filter(isFresh).length) / Math.max(1, all.length);
    const own = listeners.length ? 0.35 : 0.8; // whoever comes from another room would find the same there
    for (const talks of luck.next() < own ? [this.own, this.shared] : [this.shared, this.own]) {
      const talk = leastRecentlyHeard(talks.filter(suits), ({ lines }) => lines[0]?.text ?? "", listeners);
      if (talk) return talk;
    }
    return undefined;
  }

  /** Who has just sat down is welcome, and who says nothing for long is asked something. */
  #lookAround() {
    const { room } = this;
    for (const [uid, silence] of this.#silent) {
      const who = isVisitorVisible(room, uid) ? room.visitors.get(uid)?.who : undefined;
      const sits = seatOf(room, uid) !== undefined;
      if (sits && !this.#sitting.has(uid) && who && room.config.mode !== "lock" && !mustSit(room, uid)) {
        this.react("上麦", { facts: { 客: who.name } });
      }
      if (sits) this.#sitting.add(uid);
      else this.#sitting.delete(uid);
      if (!who) {
        this.#silent.delete(uid);
        this.#partners.delete(uid);
      } else if (this.#time > silence.since + silence.patience && !this.#queue.length) this.#ask(uid, silence.patience);
    }
  }

  #ask(uid: number, patience: number) {
    this.#silent.set(uid, { since: this.#time, patience: patience * 2 }); // whoever wants to listen may
    const people = this.#people().filter((who) => who !== this.#last);
    const who = people.length ? luck.pickFrom(people) : undefined;
    const question = who && startSmallTalk(who, uid, "冷落", this.#facts(who, uid));
    if (question) this.#add({ who, words: question.text, text: question.text, to: uid });
  }
}
