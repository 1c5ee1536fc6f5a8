/*
 * Turns pushes about rewards and the welcome packs into what the user sees: a dialog, a button
 * that waits beside a room, or scenes of one shared BoxShow. Loading the module puts the
 * animations among the overlays and ties the show to login and logout. After that, pushes enter
 * through `handleRewardPush`, which finds the handler by name. Handlers that wait for something
 * compare the uid before and after, so that the gifts of one account do not open for the next.
 */
import type { Push, Pushes, PushName } from "../../../wire/pushes";
import type { Untrusted } from "../../../wire/replies";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { toObject } from "../../base/read";
import { appNavigatorObserver } from "../../base/reports/appNavigatorObserver";
import { Session } from "../../base/session/Session";
import { waitForChatGifts } from "../../kit/gift/playingChatGifts";
import { type Gifts, parseRewardInteger, parseRewardText, readRewardItems } from "../../kit/prize/Gifts";
import { claimWelcomePack } from "../../kit/prize/welcomePackApi";
import { overlays } from "../../toolkit/overlays";
import { preloadScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { BoxShow, type ShownPrize } from "./BoxShow";
import { R } from "./R";
import { RewardAnimationsView } from "./RewardAnimationsView";

/**
 * The arrow function is needed: `open` is a constant declared further down, and naming it directly
 * here would throw while the module loads.
 */
const show = new BoxShow((gifts) => open(gifts));
overlays.show("float", <RewardAnimationsView show={show} />);
eventCenter.addPermanentListener("event.logout", show.clear);
// A login of the same user, where `origin` equals `now`, keeps the scenes and the waiting gifts.
eventCenter.addPermanentListener("event.login", ({ origin, now }) => origin !== now && show.clear());

preloadScreen("/prizes"); // preloaded, because it opens by itself and must not block the page while its code loads
/**
 * An empty list opens no dialog.
 */
const open = (gifts: Gifts[]) => gifts.length && stack.push("/prizes", { title: R.string("reward_title"), gifts });

/** Rewards in a room do not interrupt it: they wait at the side. */
const isInRoom = () => appNavigatorObserver.getLast().startsWith("/room");

/** Shows the rewards for a gift. In a chat the gift's own animation plays first. */
async function receive(data: unknown) {
  const gifts = readRewardItems(data);
  const { uid } = Session;
  if (appNavigatorObserver.getLast().startsWith("/userChat")) await waitForChatGifts();
  if (uid !== Session.uid) return;
  // The place is looked up again after the wait, because the user may have gone from the chat into
  // a room meanwhile.
  if (isInRoom()) show.keep(gifts);
  else open(gifts);
}

function readPrize(sent: unknown): ShownPrize {
  const { _num, name, image } = toObject(sent);
  // The error reaches the catch in register.ts. In an exchange of pieces, one such prize stops the
  // whole scene, since `map` ends before `combine` is called.
  if (!image) throw new TypeError("A prize that cannot be shown");
  return { count: parseRewardInteger(_num), name: parseRewardText(name), image: parseRewardText(image) };
}

const acts: { [Name in PushName]?: (data: Untrusted<Pushes[Name]> | undefined) => unknown } = {
  "on.piece.reward": receive,
  "on.gift.reward": receive,
  "on.reward.new": (data) => Session.getInt("pay_money") > 0 && open(readRewardItems(data)),
  /** Shows the prize from a box, except in a room, whose chat announces it. */
  "on.box.open.result": (data) => isInRoom() || show.win(readPrize(toObject(toObject(data).extra).gift)),
  "on.piece.exchange.result": (data) => {
    const { gifts } = toObject(toObject(data).extra);
    if (Array.isArray(gifts)) show.combine(gifts.map(readPrize));
  },
  "on.Receive.Bag": () => openPack("back"),
};

export function handleRewardPush({ name, data }: Push) {
  // register.ts passes on each push whose name starts with "on.", so names without a handler are
  // normal here and give undefined.
  return Object.hasOwn(acts, name) ? acts[name]?.(data as never) : undefined;
}

async function openPack(kind: "new" | "back") {
  const { uid } = Session;
  const gifts = await claimWelcomePack(kind);
  if (!gifts.length || uid !== Session.uid) return;
  const title = R.string(kind === "new" ? "reward_new_pack" : "reward_back_pack");
  stack.push("/prizes", { title, note: R.string("reward_in_bag", gifts.length), gifts });
}

export const openNewPack = () => (Util.isAndroidVerify ? undefined : openPack("new"));
