import type { SafePromise } from "../toolkit/SafePromise";
import { eventCenter } from "./events";

declare module "./events" {
  interface EventMap {
    /** The user opened a feature that this build does not have. */
    "feature.missing": undefined;
  }
}

// Each feature adds the operations that it brings, in its `register.ts`.
// biome-ignore-start lint/suspicious/noEmptyInterface: features add to them, which type aliases would not allow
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

/** The operations by which features call each other, grouped by subject. */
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

/** What a page returns when it closes. Undefined if the user just left it, or was told why it does not open. */
export type PageResult<Value = void> = SafePromise<Value | undefined>;

type ManagerKey = keyof Managers;

const opens = /^(open|show|share|login|play|pay$)/;

/**
 * Replaces managers that are not loaded, as in most tests. Operations that open something show a notice; all return undefined.
 */
const missing = new Proxy({} as never, {
  get: (_, operation: string) => () => {
    if (!opens.test(operation)) return undefined;
    eventCenter.emit("feature.missing");
    return Promise.resolve(undefined);
  },
});

const managers: Partial<Record<ManagerKey, object>> = {};

/** Adds operations to a manager. Several folders may share one. */
export function registerManager<Key extends ManagerKey>(key: Key, operations: Partial<Managers[Key]>) {
  managers[key] = Object.assign(managers[key] ?? Object.create(missing), operations);
}

export const getManager = <Key extends ManagerKey>(key: Key) => (managers[key] ?? missing) as Managers[Key];
