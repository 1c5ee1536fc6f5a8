import type { Skill } from "../../../wire/profile";
import type { ServiceType } from "../../../wire/roomManage";
import type { SkillPhoto } from "../../../wire/skills";
import type { Account } from "../../world/accounts";
import { drawnLifePhoto } from "../../world/drawnLifePhoto";
import { dropFile } from "../../world/files";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { parseBotTexts } from "../../world/texts";
import { videosOf } from "../video/videos";
import { introductionOf } from "./introductions";
import { ordersBy } from "./pastRatings";
import { costOf } from "./prices";
import { tallyFor } from "./ratings";
import { servicesFor } from "./services";
import { skillLevels, skills } from "./skills";
import texts from "./texts/skills.txt?raw";

/** How somebody serves, and what it costs. All sums in whole cents. */
export interface ServiceOption {
  /** Its number in `services.ts`. */
  cid: number;
  type: ServiceType;
  /** Of one unit. */
  price: number;
  /** Taken off each order, once. */
  free: number;
  /** An offer is special when it costs no more than this; 0 for no such price. */
  minPrice: number;
  /** Orders of simulated companions from before this world began. */
  past?: number;
}

/** A skill as its companion offers it. */
export interface CompanionSkill {
  /** The skill's number. */
  cid: number;
  /** One of `skillLevels`. */
  level: string;
  /** The first is its cover. */
  photos: SkillPhoto[];
  /** "path:seconds", or nothing. */
  voice: string;
  description: string;
  tags: string[];
  ways: ServiceOption[];
}

const learned = persistentMap<number, Map<number, CompanionSkill>>("crafts");

/** Adds or changes one. Whoever has some may take orders once his role says so. */
export const saveCompanionSkill = ({ uid }: Account, craft: CompanionSkill) =>
  void learned.getOrCreateMap(uid).set(craft.cid, craft);

/** With the pictures and the voice that told of them. */
export function forgetCrafts({ uid }: Account) {
  for (const { photos, voice } of learned.get(uid)?.values() ?? [])
    for (const path of [...photos.map(({ image }) => image), voice.replace(/:\d+$/, "")]) dropFile(path, uid);
  learned.delete(uid);
}

const factors: Record<ServiceType, number> = { text: 1, online: 1.2, video: 1.5, offline: 2 };

/** All ways of a skill, each dearer than the one before. */
export const serviceOptionsFor = (skill: number, price: number, isCheap = false): ServiceOption[] =>
  servicesFor(skill).map(({ cid, type }) => {
    const dear = Math.round((price * factors[type]) / 100) * 100;
    const free = isCheap ? Math.floor(dear / 500) * 100 : 0;
    return { cid, type, price: dear, free, minPrice: free && dear - free };
  });

const descriptions = new Map(parseBotTexts(texts).map(({ name, lines }) => [name, lines.map(({ text }) => text)]));
const tags = ["温柔", "幽默", "有耐心", "技术好", "声音好听", "准时"];

export const photo = (image: string): SkillPhoto => ({ image, type: "image", path: "" });

/** Himself at some places, and what he has filmed. */
function photosFor(who: Account, cid: number): SkillPhoto[] {
  const { int } = seededRandom(`photos ${who.uid} ${cid}`);
  const pictures = Array.from({ length: int(2, 6) }, (_, at) => photo(drawnLifePhoto(who, (2 * cid + at) % 10)));
  const films = videosOf(who.uid, undefined).map(({ cover, path }) => ({ image: cover, type: "video" as const, path }));
  return pictures.toSpliced(1, 0, ...films);
}

function inventFor(who: Account): CompanionSkill[] {
  const luck = seededRandom(`skills ${who.uid}`);
  const detail = seededRandom(`crafts ${who.uid}`);
  return [...skills.keys()]
    .filter(() => luck.next() < 0.5)
    .map((cid) => {
      const [price, isCheap, level, past] = [
        luck.int(9, 60) * 100,
        luck.next() < 0.25,
        luck.pickFrom(skillLevels),
        luck.int(3, 900),
      ];
      return {
        cid,
        level,
        photos: photosFor(who, cid),
        voice: introductionOf(who),
        description: detail.pickFrom(descriptions.get(skills.get(cid)?.name ?? "") ?? [""]),
        tags: tags.filter(() => detail.next() < 0.4).slice(0, 3),
        ways: serviceOptionsFor(cid, price, isCheap).map((way) => ({ ...way, past: ordersBy(way.type, past) })),
      };
    });
}

/** Simulated companions have some from the start. */
const invented = new Map<number, CompanionSkill[]>();
function inventedFor(who: Account): CompanionSkill[] {
  const crafts = invented.get(who.uid) ?? inventFor(who);
  invented.set(who.uid, crafts);
  return crafts;
}

export function offeredSkillsOf(who: Account): CompanionSkill[] {
  if (who.role !== 3) return [];
  const own = [...(learned.get(who.uid)?.values() ?? [])];
  if (!who.simulated) return own;
  return [...own, ...inventedFor(who).filter(({ cid }) => !own.some((craft) => craft.cid === cid))];
}

/** As lists and profiles show them, with what the cheapest way costs. */
export const skillSummariesOf = (who: Account, platform?: string): Skill[] =>
  offeredSkillsOf(who).map(({ cid, level, ways }) => ({
    cid,
    name: skills.get(cid)?.name ?? "",
    icon: `skill/${cid}.webp`,
    _level: level,
    num: ways.reduce((sum, { past = 0 }) => sum + past, tallyFor(who, cid).done),
    _price: ways.slice(0, 1).map(({ price, free }) => ({ price: costOf(who, price, platform), cheap: Number(free > 0) })),
  }));

export const findServiceOption = (who: Account, service: number): ServiceOption | undefined =>
  offeredSkillsOf(who)
    .flatMap(({ ways }) => ways)
    .find(({ cid }) => cid === service);
