import type { SafePromise } from "../toolkit/SafePromise";
import { eventCenter } from "./events";

declare module "./events" {
  interface EventMap {
    /** Somebody opened what this build does not have. */
    "feature.missing": undefined;
  }
}

// Each feature adds the operations that it brings, in its `register.ts`.
// biome-ignore-start lint/suspicious/noEmptyInterface: as the types that Biome makes of them, nobody could add to them
export interface MainManager {}
export interface SettingsManager {}
export interface LoginManager {}
export interface OrderManager {}
export interface ChatManager {}
export interface RankManager {}
export interface SearchManager {}
export interface VideoManager {}
export interface PayManager {}
export interface FleetManager {}
export interface GroupManager {}
export interface VipManager {}
export interface CertificateManager {}
export interface RoomManager {}
export interface CategorySelectorManager {}
export interface PersonalDataManager {}
export interface GiftManager {}
export interface PremadeManager {}
// biome-ignore-end lint/suspicious/noEmptyInterface: see above

/** All that one feature may ask of another. Openers answer with a promise; questions answer at once. */
export interface Managers {
  main: MainManager;
  settings: SettingsManager;
  login: LoginManager;
  order: OrderManager;
  chat: ChatManager;
  rank: RankManager;
  search: SearchManager;
  video: VideoManager;
  pay: PayManager;
  fleet: FleetManager;
  group: GroupManager;
  vip: VipManager;
  certificate: CertificateManager;
  room: RoomManager;
  category_selector: CategorySelectorManager;
  personaldata: PersonalDataManager;
  gift: GiftManager;
  premade: PremadeManager;
}

/** What a page gives back when it closes: nothing, when the user just left it, or has read why it does not open. */
export type Opened<Value = void> = SafePromise<Value | undefined>;

type ManagerKey = keyof Managers;

const opens = /^(open|show|share|login|play|pay$)/;

/** Stands in for a manager that this build does not have: its openers say so, its questions give nothing. */
const missing = new Proxy({} as never, {
  get: (_, operation: string) => () => {
    if (!opens.test(operation)) return undefined;
    eventCenter.emit("feature.missing");
    return Promise.resolve(undefined);
  },
});

const managers: Partial<Record<ManagerKey, object>> = {};

/** Whoever builds an operation brings it, so several folders may share one manager. */
export function registerManager<Key extends ManagerKey>(key: Key, operations: Partial<Managers[Key]>) {
  managers[key] = Object.assign(managers[key] ?? Object.create(missing), operations);
}

export const getManager = <Key extends ManagerKey>(key: Key) => (managers[key] ?? missing) as Managers[Key];

/** Menus, sheets and bars leave out what nobody has built. */
export const hasManager = <Key extends ManagerKey>(key: Key, operation?: keyof Managers[Key]) =>
  key in managers && (operation === undefined || Object.hasOwn(managers[key] ?? {}, operation));
