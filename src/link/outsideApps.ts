import { MainChannel } from "../base/phone/MainChannel";
import { platform } from "../base/phone/platform";
import { toBool, toInt, toObject, toText } from "../base/read";
import { EventChannel, MethodChannel } from "../device/channel";

const wechat = new MethodChannel("wechat");
const answers = new EventChannel("wechat");
const qq = new MethodChannel("qq");

interface WechatAnswer {
  /** 0: the user has agreed. */
  errCode: number;
  code: string;
  state: string;
}

/** A link to a web page, as it is shown in another app. */
export interface ShareCard {
  title: string;
  url: string;
  description: string;
  /** The picture's URL. */
  icon: string;
}

const register = async () => {
  if (platform === "android") await wechat.invokeMethod("registerApp", await MainChannel.getMetadata("WX_APPID"));
};

/** WeChat on this phone. */
export const WechatApp = {
  /** Whether WeChat is installed. On Android our app must be registered there before any other call. */
  async isInstalled() {
    await register();
    return toBool(await wechat.invokeMethod("isInstalled"));
  },
  listen: (listener: (answer: WechatAnswer) => void, life: AbortSignal) =>
    answers.listen((event) => {
      const { errCode, code, state } = toObject(event);
      listener({ errCode: toInt(errCode, -1), code: toText(code), state: toText(state) });
    }, life),
  /** Asks the user to log in. Resolves when the request is sent; the response goes to the listeners. */
  sendAuth: (question: { scope: string; state: string }) => wechat.invokeMethod("sendAuth", question),
  /** Shares a card with one friend ("session"), or with all of them. */
  async share({ title, url, description, icon }: ShareCard, scene: "session" | "timeline") {
    await register();
    await wechat.invokeMethod("shareWebPage", { webpageUrl: url, title, description, thumbnail: icon, scene });
  },
};

const qqCard = ({ title, url, description, icon }: ShareCard) => ({
  title,
  targetUrl: url,
  summary: description,
  imageUrl: icon,
});

/** QQ on this phone. */
export const QQApp = {
  isInstalled: async () => toBool(await qq.invokeMethod("isInstalled")),
  async login() {
    const { message, response } = toObject(await qq.invokeMethod("login"));
    const { accessToken, openid } = toObject(response);
    return { message: toText(message), accessToken: toText(accessToken), openid: toText(openid) };
  },
  share: (card: ShareCard) => qq.invokeMethod("shareToQQ", qqCard(card)),
  shareToQzone: (card: ShareCard) => qq.invokeMethod("shareToQzone", qqCard(card)),
};
