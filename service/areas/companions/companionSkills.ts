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
import { introductionOf } from "./introductionOf";
import { orderCountForType } from "./pastRatings";
import { unitCostOf } from "./prices";
import { orderTallyFor } from "./ratings";
import { servicesFor } from "./services";
import { skillLevels, skills } from "./skills";
import texts from "./texts/skills.txt?raw";

/** One way to order a skill (text, voice, video, offline) and its price. All sums in whole cents. */
export interface ServiceOption {
  /** The service's number in `services.ts`. */
  cid: number;
  type: ServiceType;
  /** The price of one unit. */
  price: number;
  /** The discount on each order. */
  free: number;
  /** An offer counts as cheap up to this price; 0 for never. */
  minPrice: number;
  /** How many invented orders a simulated companion had before the service's first start. */
  past?: number;
}

/** A skill as a companion offers it. */
export interface CompanionSkill {
  /** The skill's number. */
  cid: number;
  /** One of `skillLevels`. */
  level: string;
  /** The first one is the cover. */
  photos: SkillPhoto[];
  /** "path:seconds", or empty. */
  voice: string;
  description: string;
  tags: string[];
  ways: ServiceOption[];
}

const learned = persistentMap<number, Map<number, CompanionSkill>>("crafts");

/** Adds or replaces a companion's skill. He can take orders once his `role` is 3. */
export const saveCompanionSkill = ({ uid }: Account, craft: CompanionSkill) =>
  void learned.getOrCreateMap(uid).set(craft.cid, craft);

/** Deletes all skills of a companion, with their pictures and recordings. */
export function deleteCompanionSkills({ uid }: Account) {
  for (const { photos, voice } of learned.get(uid)?.values() ?? [])
    for (const path of [...photos.map(({ image }) => image), voice.replace(/:\d+$/, "")]) dropFile(path, uid);
  learned.delete(uid);
}

const factors: Record<ServiceType, number> = { text: 1, online: 1.2, video: 1.5, offline: 2 };

/** All services of a skill. Prices depend on the type. */
export const serviceOptionsFor = (skill: number, price: number, isCheap = false): ServiceOption[] =>
  servicesFor(skill).map(({ cid, type }) => {
    const dear = Math.round((price * factors[type]) / 100) * 100;
    const free = isCheap ? Math.floor(dear / 500) * 100 : 0;
    return { cid, type, price: dear, free, minPrice: free && dear - free };
  });

const descriptions = new Map(parseBotTexts(texts).map(({ name, lines }) => [name, lines.map(({ text }) => text)]));
const tags = ["温柔", "幽默", "有耐心", "技术好", "声音好听", "准时"];

export const toSkillPhoto = (image: string): SkillPhoto => ({ image, type: "image", path: "" });

/** Invented pictures for a simulated companion's skill, with his own videos. */
function photosFor(who: Account, cid: number): SkillPhoto[] {
  const { int } = seededRandom(`photos ${who.uid} ${cid}`);
  const pictures = Array.from({ length: int(2, 6) }, (_, at) => toSkillPhoto(drawnLifePhoto(who, (2 * cid + at) % 10)));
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
        ways: serviceOptionsFor(cid, price, isCheap).map((way) => ({ ...way, past: orderCountForType(way.type, past) })),
      };
    });
}

/** The invented skills of simulated companions. */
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

/** A companion's skills for lists and profiles, with the price of the first service. */
export const skillSummariesOf = (who: Account, platform?: string): Skill[] =>
  offeredSkillsOf(who).map(({ cid, level, ways }) => ({
    cid,
    name: skills.get(cid)?.name ?? "",
    icon: `skill/${cid}.webp`,
    _level: level,
    num: ways.reduce((sum, { past = 0 }) => sum + past, orderTallyFor(who, cid).done),
    _price: ways.slice(0, 1).map(({ price, free }) => ({ price: unitCostOf(who, price, platform), cheap: Number(free > 0) })),
  }));

export const findServiceOption = (who: Account, service: number): ServiceOption | undefined =>
  offeredSkillsOf(who)
    .flatMap(({ ways }) => ways)
    .find(({ cid }) => cid === service);
