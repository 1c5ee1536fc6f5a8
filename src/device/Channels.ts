import type { ConversationType } from "../../wire/im";
import type { SongServerListeners } from "./songServer";

/** The name of a permission, such as "RECORD_AUDIO". All are in `src/link/Permissions.ts`. */
type PermissionName = { permission: string };
type Chat = { type: ConversationType; targetId: string };
type MessageId = { messageId: number };
/** A message as the messaging engine describes it. `src/link/im/MessageContent.ts` reads it. */
type StoredMessage = object;
type Fields = Record<string, unknown>;
type NewMessage = Chat & { content: Fields; pushContent: string; pushData: string };
/** The settings of a payment page, which are always the same: hidden, and able to open the payment app. */
type PageOptions = {
  hidden: boolean;
  enableAppScheme: boolean;
  userAgent: string | undefined;
  scrollBar: boolean;
  rect: { left: number; top: number; width: number; height: number };
} & Record<"withJavascript" | "withZoom" | "withLocalStorage" | "withLocalUrl" | "clearCache" | "clearCookies", boolean>;
type LockTexts = Record<"reason" | "cancelButton" | "goToSettingsButton" | "goToSettingsDescription", string>;
/** The texts of the fingerprint dialog, which only Android shows. */
type FingerprintTexts = Record<
  "signInTitle" | "fingerprintRequiredTitle" | "fingerprintHint" | "fingerprintNotRecognized" | "fingerprintSuccess",
  string
>;
type QQCard = { title: string; targetUrl: string; summary: string; imageUrl: string };

export type MetadataKey = "MAIN_DOMAIN" | "USE_CUSTOM_PORT" | "WX_APPID" | "UPGRADE_APP_NAME";

/**
 * All methods of the phone's native side, by channel, each with its argument and result. A phone app without a method
 * lacks only the feature that uses it. Results of type `unknown` are ignored, if no comment says otherwise.
 */
export interface Channels {
  /** The phone app itself. An iPhone needs only `writeFile` and `downloadFile`. */
  default_method_channel: {
    backToHome(): unknown;
    getDeviceId(): string;
    /** The name of the store that the app comes from. */
    getWalleChannel(): string;
    getMacAddress(): string;
    /** Null or undefined for a key without a value. */
    getMetadata(key: MetadataKey): string | null | undefined;
    getBuildConfig(): {
      APPLICATION_ID: string;
      VERSION_CODE: number;
      VERSION_NAME: string;
      DEBUG?: boolean;
      BUILD_TYPE?: string;
      FLAVOR?: string;
    };
    /** Opens a web address outside the app. */
    android_view_url(url: string): unknown;
    /** The path of a folder for packages of newer versions. */
    getExternalFilesDir(kind: string): string;
    getFileMD5(path: string): string;
    /** Opens the app store with this package name. False if the phone has no such store. */
    goToAppMarket(packageName: string): boolean;
    installApk(path: string): unknown;
    /** Writes a file and returns its path. Replaces an earlier file with the same `name`. */
    writeFile(given: { file: Blob; name?: string | undefined }): string;
    /** Downloads a file to `path`. Phones without this method open `/qz` on the host `pc.` for updates. */
    downloadFile(given: { url: string; path: string; tell(received: number, total: number): void }): unknown;
  };
  device_info: {
    /** Only an iPhone needs `identifierForVendor` and `idfa`. */
    getDeviceInfo(): {
      model: string;
      systemVersion?: string;
      isPhysicalDevice?: boolean;
      manufacturer?: string;
      userAgent?: string;
      identifierForVendor?: string;
      idfa?: string;
    };
  };
  root_checker: { isDeviceRooted(): boolean };
  /** Reports of crashes. */
  bugly: { reportError(crash: { exception: string; stackTrace: string }): unknown };

  permissions: {
    /** True or 0 if the permission is granted. */
    checkPermission(asked: PermissionName): boolean | number;
    /** The state of the permission: 0 not asked yet, 1 impossible, 2 denied, 3 granted, 4 denied for good. */
    requestPermission(asked: PermissionName): boolean | number;
    requestLocationPermissions(): boolean;
    openSettings(): unknown;
    /** Whether the phone's location is on at all. */
    isLocationOn(): boolean;
    openLocationSettings(): unknown;
  };
  local_notifications: {
    show(notice: { id: number; title: string; body: string; payload: string }): unknown;
    /** The number on the app's icon. */
    setBadge(count: number): unknown;
  };
  /** The phone's lock. */
  local_auth: {
    /** "face", "fingerprint". */
    getAvailableBiometrics(): string[];
    /** Receives the texts of the phone's dialog. */
    authenticate(texts: LockTexts & Partial<FingerprintTexts> & { lockOut?: string }): boolean;
  };
  image_picker: {
    /** `source`: the picture's path. If a text is returned, it tells why the picture was not saved. */
    saveToCameraRoll(given: { source: string }): unknown;
  };
  /** AMap's code and name of the city. */
  amap_location: {
    getLocation(): { success: boolean; latitude: number; longitude: number; cityCode?: string; cityName?: string };
  };

  /** Login with this phone's number. */
  "com.zolt.phone.auth": {
    /** Whether this phone supports this login. */
    init(): boolean;
    preLogin(seconds: number): unknown;
    /** JSON with `resultCode` and `token`. */
    getLoginToken(): string;
  };
  /** WeChat. Its events are `{ errCode, code, state }`, with the `state` of the request. */
  wechat: {
    registerApp(appId: string): unknown;
    isInstalled(): boolean;
    sendAuth(request: { scope: string; state: string }): unknown;
    shareWebPage(card: {
      webpageUrl: string;
      title: string;
      description: string;
      thumbnail: string;
      scene: "session" | "timeline";
    }): unknown;
  };
  qq: {
    isInstalled(): boolean;
    /** `message`: the reason of a failure. */
    login(): { message?: string; response?: { accessToken: string; openid: string } } | undefined;
    shareToQQ(card: QQCard): unknown;
    shareToQzone(card: QQCard): unknown;
  };

  /** Payment pages. Their events are `{ method: "onUrlChanged", url }` and `{ method: "onError", code, message }`. */
  "pay.webview": {
    /** `html`: the content of the page. Returns true if the page opens the payment app by itself. */
    launch(page: { url: string; html?: string } & PageOptions): unknown;
    close(): unknown;
  };
  url_launcher: { canLaunch(to: { url: string }): boolean; launch(to: { url: string }): unknown };
  /** An iPhone's store. Its events are `{ type: "TransactionFailed", data: { code, message } }`. */
  "phone.store": {
    getProducts(ids: string[]): unknown[];
    /** Whether a purchase is unfinished. */
    shouldRestore(): boolean;
    /** The receipts of all unfinished purchases, separated by spaces. */
    getReceiptData(): string;
    buyProductWithoutFinish(product: string): { transactionReceipt: string } | string;
    finishTransactions(receipt: string): unknown;
  };

  /** Sends a search to the music service, and returns the response's text. */
  kugou: { get(request: { url: string; headers: Record<string, string> }): string };
  /** Until `stop`, computers in the same network can upload songs. */
  song_server: { start(given: { port: number } & SongServerListeners): unknown; stop(): unknown };

  /** The voice engine. Times are in milliseconds. */
  agora: {
    startEngineWithAppId(appId: string): unknown;
    destroy(): unknown;
    enableWebSdkInteroperability(on: boolean): unknown;
    /** 0: a call, where everyone may speak. 1: a room, where the role decides. */
    setChannelProfile(profile: number): unknown;
    /** 1: speaks. 2: only listens. */
    setClientRole(role: 1 | 2): unknown;
    setAudioProfile(given: { profile: number; scenario: number }): unknown;
    setHighQualityAudioParameters(given: { fullband: boolean; stereo: boolean; fullBitrate: boolean }): unknown;
    enableAudio(): unknown;
    disableVideo(): unknown;
    muteAllRemoteVideoStreams(on: boolean): unknown;
    muteLocalAudioStream(on: boolean): unknown;
    enableAudioVolumeIndication(given: { interval: number; smooth: number }): unknown;
    setDefaultAudioRouteToSpeakerphone(on: boolean): unknown;
    setEnableSpeakerphone(on: boolean): unknown;
    setKeepScreenOn(on: boolean): unknown;
    /** Returns at once. The event "onJoinChannelSuccess" follows. */
    joinChannel(given: { channelKey: string; channelName: string; uid: number; info: string }): unknown;
    leaveChannel(): unknown;
    /** `loopback`: only this phone plays it. `replace`: sent instead of the microphone. `cycle`: how often, or -1 without end. */
    startAudioMixing(given: { filePath: string; loopback: boolean; replace: boolean; cycle: number }): unknown;
    pauseAudioMixing(): unknown;
    resumeAudioMixing(): unknown;
    stopAudioMixing(): unknown;
    adjustAudioMixingVolume(percent: number): unknown;
    setAudioMixingPosition(time: number): unknown;
    /** 0 if no music plays. */
    getAudioMixingDuration(): string | number | null | undefined;
    getAudioMixingCurrentPosition(): string | number | null | undefined;
    /** The state of a permission, with the numbers of `permissions.requestPermission`. */
    getPermissionStatus(asked: PermissionName): number;
    requestPermission(asked: PermissionName): boolean;
  };
  /** The voice engine's events: `{ type, message }`, by the names of its callbacks. */
  "agora.message": object;

  /** The messaging engine. */
  rongcloud: {
    /** Returns any text once the messages of this token's account can be read. */
    connect(given: { token: string }): string | null;
    /** True once that account's messages can be read, also offline. */
    open(given: { uid: number }): boolean;
    logout(): unknown;
    /** True once all messages of that account are deleted from the phone. */
    forget(given: { uid: number }): boolean;
    sendMessage(message: NewMessage): MessageId;
    /** `content.imageUrl`: the file's URL, beginning with `file://`. */
    sendImageMessage(message: NewMessage): MessageId;
    /** In place of `sendImageMessage`, for an engine that makes the picture smaller by itself. */
    sendPhoto(message: Chat & { content: Fields; photo: Blob }): MessageId;
    resendMessage(message: MessageId): MessageId;
    /** Stores a message without sending it. `sentTime`: its place among the others. */
    insertMessage(message: Chat & { senderUserId: string; content: Fields; sentTime?: number }): MessageId;
    getMessage(message: MessageId): StoredMessage | undefined;
    recallMessage(message: MessageId): StoredMessage;
    deleteMessages(given: { messageIds: number[] }): boolean;
    setMessageExtra(given: MessageId & { value: string }): boolean;
    /** The messages before `oldestMessageId`, the newest first. With -1 it returns the newest messages. */
    getHistoryMessages(given: Chat & { oldestMessageId: number; count: number }): StoredMessage[];
    /** The chats with their newest messages, for `src/link/im/Conversation.ts`. A `count` of 0 means all. */
    getConversationListByPage(given: { count: number; startTime: number }): object[];
    getTotalUnreadCount(): number;
    clearMessagesUnreadStatus(chat: Chat): boolean;
    removeConversation(chat: Chat): boolean;
    setConversationToTop(given: Chat & { isTop: boolean }): boolean;
    /** "1" if the chat may notify the user, or else "0". */
    setConversationNotificationStatus(given: Chat & { isBlock: boolean }): string;
    getConversationNotificationStatus(chat: Chat): string;
    sendReadReceiptMessage(given: Chat & { timestamp: number }): unknown;
    /** Resolves when the recording has ended. Without `data` nothing was recorded. */
    startRecordVoice(): { success: boolean; data?: { duration: number; base64: string; uri: string } };
    finishRecordVoice(): unknown;
    cancelRecordVoice(): unknown;
    /** `voice`: the path of a file, or plain Base64 on an iPhone. */
    startPlayVoice(voice: string): unknown;
    stopPlayVoice(): unknown;
  };
  /** The messaging engine's events: `{ type, message }`. */
  "rongcloud.message": object;
}
