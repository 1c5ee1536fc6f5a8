import type { ReactNode } from "react";
import { eventCenter } from "./events";
import type { VideoInfo } from "./media/VideoInfo";

declare module "./events" {
  interface EventMap {
    /** Somebody opened what this build does not have. */
    "feature.missing": undefined;
  }
}

/** What a page gives back when it closes: nothing, when the user just left it. */
type Opened<Value = void> = Promise<Value | undefined>;
type Conversation = "private" | "group";

export interface SheetChoice {
  label: string;
  key: string;
  value?: number;
}

/** A kind of rooms, as the service calls it, and its name. */
export interface TabItem {
  type: string;
  name: string;
}

export interface ListTabHeadItem {
  cid: number;
  name: string;
  icon: string;
}

/** What somebody wants to buy. The service knows its price: `money`, in whole cents, is the one that he saw. */
export interface Purchase {
  type: string;
  money: number;
  params?: Record<string, unknown>;
  /** Names what is bought, where `params` also say what in the bag pays for it: a try whose answer got lost may have used that up. */
  about?: string;
  /** Without one the user chooses: "available" is his balance, "iap" the phone's store. */
  way?: string;
  /** What the balance refuses may be paid in another way. */
  orChoose?: boolean;
  productId?: string;
  /** Leaves out the balance: it is what is bought. */
  outside?: boolean;
  /** 1 counts in what may be spent on orders alone. */
  accountType?: number;
}

export interface OutsideLogin {
  type?: "login" | "bind";
  /** True when the caller has dealt with the account data itself. */
  onComplete?(data: unknown): boolean;
  onError?(text: string): void;
}

interface IMainManager {
  openImageAndPop(uid: number): void;
  sendGameMessage(uid: number, gameId: string): void;
  openMessageScreen(): Opened;
  openPhoneScreen(call: {
    type: string;
    targetId: number;
    token: string;
    channelName: string;
    messageId: number;
    isActive: boolean;
  }): Opened;
  openUserDefendBuyShowModalBottomSheet(options: { uid: number }): Opened<boolean>;
  openBannerScreen(): Opened;
  openAuthDialog(options: { type: 1 | 2 }): Opened;
  /** Seconds by the service's clock. */
  getUnix(): number;
  getGameState(rid: number): number;
  /** The first page whose name begins so, or -1. */
  appNavigatorObserverGetIndex(prefix: string): number;
  /** Fetches the code of the two widgets below. Whoever draws many waits for it once, or each would show that it waits. */
  preparePeople(): Promise<void>;
  getSoundButton(options: { audioUrl: string; duration: number; tagWidget?: ReactNode }): ReactNode;
  getHomeListItemWidget(options: {
    item: Record<string, unknown>;
    follow: boolean;
    /** A promise of false takes the follow back: it failed. */
    onFollowClick?(): unknown;
    onChatClick?(): void;
    onImageClick?(): void;
    onItemClick?(): void;
  }): ReactNode;
  openUserDefendListScreen(options: { uid: number }): Opened;
  gameControllerSaveMessageId(rid: number, messageId: number): void;
  openLocationPickScreen(url: string, options?: { title?: string }): Opened<Record<string, unknown>>;
  audioPlayStop(): void;
  appNavigatorObserverTrackRoomOrigin(origin: string, options?: { vid?: number }): void;
}

interface ISettingManager {
  initJuvenilesMode(): void;
  isJuvenilesModeActive(): boolean;
  /** This user locks the app with a fingerprint or a face. */
  isUsed(uid: number): boolean;
  openSettingScreen(): Opened;
  openBindScreen(): Opened;
  openBindSafeMobileDialog(): Opened;
  /** Logs in by a safe number: to the account that is wanted ("check"), or to one of all ("select"). */
  openSafeMobileInputScreen(options: { type: "select" | "check"; uid: number }): Opened;
  openHelpScreen(): Opened;
  openAboutScreen(): Opened;
  openIdAuth(): Opened;
  openRechargeScreen(): Opened<boolean>;
  openBalanceScreen(): Opened;
  /** Where earnings are paid to. */
  openCashBankSetScreen(): Opened;
  openUserHotScreen(): Opened;
  openUnionSetScreen(): Opened;
  share(id: number, options?: { cid?: number; tp?: number }): Opened;
  shareDirect(id: number, to: string, options?: { cid?: number; tp?: number }): Opened;
  canUseBioLogin(): Promise<boolean>;
  authBio(): Promise<boolean>;
}

interface ILoginManager {
  /** `next`: where the user was going. He gets there once he is logged in and has a profile. */
  show(options?: { isBarrierDismissible?: boolean; next?(): unknown }): Opened;
  loginByQQ(options: OutsideLogin): Opened;
  loginByWechat(options: OutsideLogin): Opened;
  openPhoneLogin(options: { path?: string; title: string; type?: string }): Opened;
  openLoginProfile(options?: { replace?: boolean }): Opened;
}

interface IOrderManager {
  openOrderScreen(options: { uid: number; cid?: number; orderId?: number; pid?: number; type?: number }): Opened;
  openOrderDetail(orderId: number): Opened;
  openOrderCancel(orderId: number, state: "cancel" | "reject"): Opened;
  openOrderListScreen(): Opened;
  openOrderRecord(): Opened;
  openEvaluate(orderId: number): Opened;
  showRefundDialog(orderId: number): Opened;
}

interface IChatManager {
  openUserChatScreen(options: { type: Conversation; targetId: number; title: string; skillInfo?: unknown }): Opened;
  /** Sends a red envelope into a conversation. */
  openPackageScreen(options: { type: Conversation; targetId: number }): Opened;
  /** An animated picture that plays once. */
  getGifRemote(options: { uri: string; onComplete?(): void }): ReactNode;
  openFriendAddScreen(): Opened;
  /** A red envelope of a conversation. `isOpened`: this user has seen what became of it. */
  openPacket(options: { type: Conversation; id: number; messageId: number; isOpened: boolean }): Opened;
  /** Calls somebody out of his conversation, whose page has this life. */
  openCall(options: { uid: number; life: AbortSignal }): Opened;
}

interface IRankManager {
  showRank(type: string): Opened;
  showRoomList(options?: { showHead?: boolean; tabs?: TabItem[]; title?: string }): Opened;
}

interface ISearchManager {
  showSearch(): Opened;
  buildSearchBar(): ReactNode;
}

interface IVideoManager {
  /** One after another, from `index` on. Without videos it plays the feed. */
  playVideo(videos: VideoInfo[] | undefined, index: number): Opened;
  showVideoList(): Opened;
}

interface IPayManager {
  /** Answers once: true is paid. Whoever was refused has read why. */
  pay(purchase: Purchase, life: AbortSignal): Promise<boolean>;
  getPTypes(accountType?: number): Promise<SheetChoice[]>;
  /** Hears what fails in the phone's store, and has credited what waits there. */
  initIAP(): Promise<void>;
  canRestoreIAP(): Promise<boolean>;
  /** Tells the user what came of it. */
  restoreIAP(): Promise<void>;
  restoreIAPQuiet(): Promise<boolean>;
}

interface IFleetManager {
  openFleetCreateScreen(): Opened;
  openFleetSettingScreen(options: { groupId: number; display: "browse" | "normal" }): Opened;
  openFleetValidScreen(options: { groupId: number }): Opened;
}

interface IGroupManager {
  openGroupInfoScreen(options: { groupId: number; title: string }): Opened;
  openGroupCreateScreen(options: { groupId: number; uid: number }): Opened;
}

interface IVipManager {
  show(options?: { initialTab?: number }): Opened;
}

interface ICertificateManager {
  openCertificateVerifyScreen(): Opened;
  openCertificateResultScreen(cid: number): Opened;
  /** Gives at least one of the kinds, and their name in short. */
  openCategoryInterestScreen(): Opened<{ cids: number[]; name: string; allChoosed: boolean }>;
}

interface IRoomManager {
  setReportUserState(on: boolean): void;
  openChatRoomScreenShow(rid: number): Opened;
  openInitOperateDisplay(): Opened;
  getInviteScreen(options: { rid: number }): ReactNode;
  openInviteScreen(options: { rid: number }): Opened;
  /** The user's own id in an outside game. */
  openInputGameIdScreen(options: { type: string }): Opened;
  /** Offers an order of the boss on his seat to companions; gives the order's id. */
  openRoomOrder(options: { rid: number; uid: number }): Opened<number>;
  /** Becomes somebody's guard, or takes the seat of one. `defend` is what the user has of it already; `type`: he wants to pay for this one. */
  openDefendTypes(options: { to: number; name: string; defend: unknown[]; type?: number }): Opened;
  openRoomModifyScreen(options: { rid: number }): Opened;
  /** Who is in the room, and what managers do with them. `pos`: looks for somebody to put onto that seat. */
  openRoomAdminScreen(options: { rid: number; pos?: number }): Opened;
  openRoomMusicScreen(): Opened;
  openRoomIncomeScreen(options: { rid: number }): Opened;
  topLiveToolDestroy(): void;
}

interface ICategorySelectorManager {
  openListTabScreen(options: { tabs: ListTabHeadItem[]; title: string }): Opened;
  openSearchCondition(): Opened;
}

interface IPersonalDataManager {
  openImageScreen(uid: number, options?: { rid?: number }): Opened;
  openImageViewScreen(options: { image: string }): Opened;
  openImageModifyScreen(): Opened;
  /** `isOffline`: the user has left the game that he is shown for. */
  openImageFloatScreenDisplayModalBottomSheet(uid: number, options: { rid: number; from: number; isOffline?: boolean }): Opened;
  openSkillScreen(options: { uid: number; pid: number; fromUid: number; id: number }): Opened;
  openReportScreen(uid: number): Opened;
}

interface IGiftManager {
  /** Fetches the sheet's code before its first tap. */
  prepare(): Promise<unknown>;
  /** In the room that the user is in. `initialPage` 1 is his bag. */
  showRoomGiftPanel(options: { rid: number; uid: number; initialPage?: number }): Opened<boolean>;
  showPrivateGiftPanel(options: { uid: number }): Opened<boolean>;
  showOrderGiftPanel(options: { oid: number }): Opened;
  openSendGift(options: { cid: number; name: string; num: number }): Opened;
}

interface IPremadeManager {
  reportUserState(state: { rid: number; micState: number; playState: number; screenState: number; active?: number }): void;
  /** "recruit" calls players into the room `rid`. */
  openPremadeConditionPanel(
    topCategory: string,
    startType: "premade" | "recruit",
    options?: { isModify?: boolean; rid?: number },
  ): Opened;
  /** The service is already looking for players. Without `showOthersDelaySecs` nothing else is offered to who waits long. */
  openPremadeMatchingDialog(options: { topCategory: string; showOthersDelaySecs?: number | undefined }): Opened;
}

/** All that one feature may ask of another. Openers answer with a promise; questions answer at once. */
export interface Managers {
  main: IMainManager;
  settings: ISettingManager;
  login: ILoginManager;
  order: IOrderManager;
  chat: IChatManager;
  rank: IRankManager;
  search: ISearchManager;
  video: IVideoManager;
  pay: IPayManager;
  fleet: IFleetManager;
  group: IGroupManager;
  vip: IVipManager;
  certificate: ICertificateManager;
  room: IRoomManager;
  category_selector: ICategorySelectorManager;
  personaldata: IPersonalDataManager;
  gift: IGiftManager;
  premade: IPremadeManager;
}

export type ManagerKey = keyof Managers;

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
