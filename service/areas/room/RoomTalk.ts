import { type Account, accounts } from "../../world/accounts";
import { characterOf } from "../../world/characterOf";
import { seededRandom } from "../../world/seededRandom";
import {
  type BotTextSection,
  canFillText,
  fillText,
  isUnheard,
  leastRecentlyHeard,
  noteHeard,
  parseBotTexts,
  type SlotValues,
} from "../../world/texts";
import { answerSmallTalk, startSmallTalk, urgencyOf } from "../talk/smallTalk";
import { assignBotRoles } from "./assignBotRoles";
import { isVisitorVisible, mustSit, type Room, seatOf, visibleVisitors } from "./Room";
import { sayAsBot } from "./sayAsBot";
import happenings from "./texts/happenings.txt?raw";

/** A message that a simulated visitor is about to write. */
interface Speech {
  who: Account;
  words: string;
  /** The text before its slots are filled. Used to remember which texts a listener has already read. */
  text: string;
  /** When the visitor began to write the message, in seconds of `#time`. */
  since: number;
  /** The real user who is answered or asked. The message is dropped if he writes something else first, unless that is less urgent. */
  to?: number | undefined;
  /** How urgent the user's message is that this one answers. */
  urgency?: number;
  /** Whether the message belongs to a prepared conversation. Reactions to events do not. */
  isTalk?: boolean;
}

const reactions = new Map(parseBotTexts(happenings).map((part) => [part.name, part]));
const luck = seededRandom("floor");
/** Value in cents from which a gift counts as great: others in the room cheer, too. */
const great = 20_000;
/** How long a real user and the last person who wrote to him count as talking with each other, in seconds. */
const attention = 60;
/** How long a conversation is not repeated to the same listener, in milliseconds. */
const day = 20 * 3_600_000;

/** Events that simulated people react to. `happenings.txt` has a section for each. */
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
  maxOthers?: number;
  receiver?: Account | undefined;
  actor?: Account | undefined;
}

/** Lets the simulated people of a room talk one at a time, in conversations and in reactions to events. */
export class RoomTalk {
  #time = 0;
  #queue: Speech[] = [];
  /** Id of the last chat message that was handled. */
  #heard: number;
  #last: Account | undefined;
  #lastAt = 0;
  /** When the next conversation begins, in seconds of `#time`. */
  #pause = luck.int(1, 20);
  /** Whether the last conversation is serious, so that nobody laughs at its end. */
  #isQuiet = false;
  /** Whether a real user has written during the conversation. A second message ends it. */
  #isInterrupted = false;
  /** The simulated person who last wrote to each real user, by the user's uid. */
  readonly #partners = new Map<number, { who: Account; at: number }>();
  /** Factor for pauses, from 1 to 3: the fewer conversations are new to the listeners, the longer they must last. */
  #thrift = 1;
  /** When each real user last wrote or was asked, and how long he may stay silent before he is asked something. */
  readonly #silent = new Map<number, { since: number; patience: number }>();
  readonly #sitting = new Set<number>();

  constructor(
    readonly room: Room,
    /** Conversations on the room's topic. Those in `shared` fit any room. */
    readonly own: readonly BotTextSection[],
    readonly shared: readonly BotTextSection[],
  ) {
    this.#heard = room.lines.at(-1)?.messageId ?? 0;
  }

  /** Called about once a second: handles new chat messages, and writes the next one when its time has come. */
  beat() {
    this.#time++;
    if (this.room.play?.isRunning) this.#wait();
    if (this.room.lines.at(-1)?.messageId !== this.#heard) this.#listen();
    if (this.#queue.length) this.#speak();
    else if (this.#time >= this.#pause) this.#begin();
    if (this.#silent.size && this.#time % 5 === 0) this.#lookAround();
  }

  /** Pauses the talk while a game runs, except thanks for gifts. Nobody then counts as silent or newly seated. */
  #wait() {
    this.#queue = this.#queue.filter(({ isTalk, to }) => !isTalk && !to);
    this.#pause++;
    for (const silence of this.#silent.values()) silence.since++;
    for (const { uid } of this.room.list) this.#sitting.add(uid);
  }

  /** Whether a simulated person still has something to write, so that he must not leave yet. */
  isNeeded = (who: Account) => this.#queue.some((speech) => speech.who === who);

  /** Queues what the receiver, the actor and up to `maxOthers` other people say to an event, each in his role. */
  react(happening: RoomHappening, { facts = {}, maxOthers: most = 1, receiver, actor }: Reaction) {
    const lines = reactions.get(happening)?.lines;
    if (!lines) throw new Error(`Nobody knows what to say: ${happening}`);
    if (!this.#listeners().length && happening !== "房主不在") return;
    const pick = (roles: string, who: Account | undefined, mayRepeat = false) => {
      if (!who?.simulated || !this.room.visitors.has(who.uid)) return;
      const known = { ...characterOf(who), ...facts };
      const isTaken = (text: string) => this.#queue.some((speech) => speech.text === text);
      const mine = lines.filter(({ role, text }) => roles.includes(role) && canFillText(text, known) && !isTaken(text));
      const line = leastRecentlyHeard(mine, ({ text }) => text, this.#listeners());
      if (line && (mayRepeat || isUnheard(line.text, this.#listeners())))
        this.#add({ who, words: fillText(line.text, known), text: line.text });
    };
    pick("收", receiver, true); // thanks may repeat a text, because they are always due
    pick("本", actor);
    const others = this.#people().filter((who) => who !== receiver && who !== actor && who !== this.#last);
    for (let number = 0; number < most && others.length; number++) {
      const [who] = others.splice(luck.int(0, others.length), 1);
      pick(who === this.room.owner ? "主旁" : "旁", who);
    }
  }

  /** Queues a message. Replies to real users come first, then reactions, then the rest of a conversation. */
  #add(speech: Omit<Speech, "since">) {
    const at = this.#queue.findIndex(({ isTalk, to }) => isTalk || (speech.to && !to));
    this.#queue.splice(at < 0 ? this.#queue.length : at, 0, { ...speech, since: this.#time });
  }

  #people = () => [...this.room.visitors.values()].flatMap(({ who }) => (who.simulated ? who : []));
  /** Real visitors. In a crowd only the first 20 count. */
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
    // the user may have read the same text in another room
    this.#queue = this.#queue.filter(({ isTalk, text }) => !isTalk || isUnheard(text, [who.uid]));
    this.react(who === this.room.owner ? "房主回来" : "来人", { facts: { 客: who.name }, maxOthers: luck.int(1, 3) });
    this.#pause = Math.min(this.#pause, this.#time + luck.int(8, 20)); // or else the user would meet the long pause of an empty room
  }

  #thank(from: Account, { uids, gift, giftNumMap }: Record<string, unknown>) {
    const { name, price } = gift as { name: string; price: number };
    const to = (uids as number[]).flatMap((uid) => accounts.get(uid) ?? []);
    const isGreat = price * ((giftNumMap as Record<string, number>)[to[0]?.uid ?? 0] ?? 1) >= great;
    const facts = { 客: from.name, 礼: name };
    for (const who of to.slice(0, 3))
      this.react(isGreat ? "大礼" : "送礼", { facts, maxOthers: isGreat && who === to[0] ? 2 : 0, receiver: who, actor: from });
  }

  /**
   * Answers a real user's message, unless it names another real visitor. Sometimes two people answer. An urgent message ends
   * the running conversation, as jokes would hurt.
   */
  #answer(who: Account, text: string) {
    const urgency = urgencyOf(text);
    if (this.#queue.some((speech) => speech.to === who.uid && (speech.urgency ?? 0) > urgency)) return;
    this.#silent.set(who.uid, { since: this.#time, patience: urgency ? Infinity : luck.int(150, 300) });
    const goesOn = !this.#isInterrupted;
    this.#isInterrupted = true;
    this.#queue = this.#queue.filter(({ isTalk, to }) => (to ? to !== who.uid : !urgency && (!isTalk || goesOn)));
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
      const answer = answerSmallTalk(one, who.uid, words, { isSecond: one === second });
      const isSaid = this.#queue.some((speech) => speech.to === who.uid && speech.words === answer?.text);
      if (answer && !isSaid) this.#add({ who: one, words: answer.text, text: answer.text, to: who.uid, urgency });
    }
  }

  /** Chooses who answers: the person who is named, else who talks with the user, else the last speaker. */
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
    // without listeners people talk rarely, just so that the next visitor finds some messages
    this.#pause = this.#time + (this.#listeners().length ? luck.int(15, 50) * this.#thrift : luck.int(300, 900));
  }

  /** Lets others react to the end of a conversation. Laughter may repeat. */
  #laugh() {
    if (luck.next() < 1 / 3) return;
    const others = this.#people().filter((who) => who !== this.#last);
    const who = luck.next() < 0.4 ? luck.pickFrom(others) : undefined;
    this.react(this.#isQuiet ? "听完" : "笑", {
      facts: { 哈: "哈".repeat(luck.int(1, 9)) },
      maxOthers: luck.int(0, 2),
      receiver: who,
    });
  }

  /** Starts a conversation that is new to the listeners, once there are people for all its roles. */
  #begin() {
    this.#pause = this.#time + 10;
    const people = this.#people();
    if (people.length > 3) people.pop(); // the newest visitor only listens at first
    people.sort(() => luck.next() - 0.5);
    const talk = this.#chooseTalk(people);
    if (!talk) return;
    this.#isQuiet = talk.words !== undefined;
    this.#isInterrupted = false;
    const cast = assignBotRoles(talk.lines, people, this.room.owner);
    for (const { role, text } of talk.lines) {
      const who = cast?.get(role);
      if (who) this.#queue.push({ who, words: fillText(text, characterOf(who)), text, since: this.#time, isTalk: true });
    }
  }

  /** Chooses the conversation that was read longest ago, among those for whose roles there are people. */
  #chooseTalk(people: readonly Account[]): BotTextSection | undefined {
    const listeners = this.#listeners();
    const isFresh = ({ lines }: BotTextSection) => isUnheard(lines[0]?.text ?? "", listeners, day);
    const suits = (talk: BotTextSection) => isFresh(talk) && assignBotRoles(talk.lines, people, this.room.owner);
    const all = [...this.own, ...this.shared];
    this.#thrift = 3 - (2 * all.filter(isFresh).length) / Math.max(1, all.length);
    const own = listeners.length ? 0.35 : 0.8; // chance of the room's own talks, which visitors cannot know from other rooms
    for (const talks of luck.next() < own ? [this.own, this.shared] : [this.shared, this.own]) {
      const talk = leastRecentlyHeard(talks.filter(suits), ({ lines }) => lines[0]?.text ?? "", listeners);
      if (talk) return talk;
    }
    return undefined;
  }

  /** Welcomes real users who have just sat down, and asks a question if one is silent for long. */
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
    this.#silent.set(uid, { since: this.#time, patience: patience * 2 }); // asks ever more rarely, as some only want to listen
    const people = this.#people().filter((who) => who !== this.#last);
    const who = people.length ? luck.pickFrom(people) : undefined;
    const question = who && startSmallTalk(who, uid, "冷落", { 私: undefined });
    if (question) this.#add({ who, words: question.text, text: question.text, to: uid });
  }
}
