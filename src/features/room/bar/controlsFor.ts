import { computed, runInAction } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { oneOf, toInt, toSerial } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { displayWaitList } from "../queue/displayWaitList";
import { joinQueue } from "../queue/joinQueue";
import { ownQueueIn } from "../queue/ownQueueIn";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomBarButton } from "../session/games";
import { giftRefusal } from "../session/giftRefusal";
import { chooseEmote } from "./emotes/chooseEmote";
import { R } from "./R";
import { takeSeat } from "./takeSeat";
import { chatBlockReason } from "./write/chatBlockReason";
import { openChatInput } from "./write/openChatInput";

type Offer = RoomBarButton | false | undefined;
const offered = (offers: Offer[]) => offers.filter((offer) => !!offer);

/** The bar's buttons now: on the left the user's own voice, on the right what he sends to the room. */
export function controlsFor(room: ChatRoomData): { left: RoomBarButton[]; right: RoomBarButton[] } {
  const usual = room.config?.types === "order" ? orders(room) : offered([voice(room), skill(room)]);
  return {
    left: room.game?.controls?.(usual) ?? usual,
    right: offered([gift(room), emote(room), message(room), dispatch(room)]),
  };
}

const isSpeaker = ({ voice }: ChatRoomData) => voice.clientRole === 1;

function voice(room: ChatRoomData): RoomBarButton {
  if (isSpeaker(room)) return mute(room);
  const { types } = room.config ?? {};
  const queue = ownQueueIn(room);
  return {
    label: R.string(types === "cp-love" || room.game ? "room_join" : "room_up_mic"),
    ground: types === "cp-love" ? "rose" : "brand",
    count: queue && room[queue === "boss" ? "waitForBoss" : "wait"].length,
    run: () => takeSeat(room),
  };
}

function mute({ voice, position }: ChatRoomData): RoomBarButton {
  const { muted, state } = voice;
  const pictures = { heard: "mute.svg", unheard: "mute_unheard.svg", muted: "mute_selected.svg" } as const;
  return {
    label: R.string(muted ? "room_open_mic" : "room_close_mic"),
    picture: R.imagePath(pictures[state]),
    ground: state === "heard" ? "page" : undefined,
    refusal: position?.forbidden ? R.string("room_cant_open_while_close_mic") : undefined,
    isSwitch: true,
    run: voice.toggle,
  };
}

/** The button that opens the skill of the room's host. */
function skill({ config, positions: [host] }: ChatRoomData): Offer {
  if (!config?.cid || !host?.uid || host.uid === Session.uid) return undefined;
  const whose = { uid: host.uid, pid: config.cid, fromUid: Session.uid, id: "" } as const;
  return {
    label: R.string("room_skill"),
    picture: R.imagePath("order_skill.png"),
    run: () => getManager("personaldata").openSkillScreen(whose),
  };
}

/** In an order room companions may queue to present their voice, and everyone may queue to be the boss. */
function orders(room: ChatRoomData): RoomBarButton[] {
  if (isSpeaker(room)) return [mute(room)];
  const queue = (label: string, isBoss: boolean): RoomBarButton => {
    const waits = isBoss ? room.waitForBoss : room.wait;
    if (!waits.includes(Session.uid)) return { label, ground: "brand", run: () => joinQueue(room, isBoss) };
    return { label, ground: "brand", count: waits.length, run: () => displayWaitList(room, isBoss) };
  };
  return offered([Session.role === "GOD" && queue(R.string("room_try_voice"), false), queue(R.string("room_order"), true)]);
}

function gift(room: ChatRoomData): RoomBarButton {
  const { rid, config, isEightPosition, positions } = room;
  const hosts = isEightPosition && config ? [config] : [];
  // computed, so that the bar is not drawn again for each person who sits down
  const hasReceiver = computed(() => [...hosts, ...positions].some(({ uid }) => uid > 0 && uid !== Session.uid)).get();
  return {
    label: R.string("room_gift"),
    picture: R.imagePath("gift.svg"),
    ground: "page",
    refusal: giftRefusal(room) ?? (hasReceiver ? undefined : R.string("room_no_one_to_reward")),
    run: () => getManager("gift").showRoomGiftPanel({ rid, uid: 0 }),
  };
}

/** Speakers may send emotes even while the chat is closed. */
const emote = (room: ChatRoomData): RoomBarButton => ({
  label: R.string("room_emote"),
  picture: R.imagePath("emote.svg"),
  refusal: room.game?.emoteRefusal ?? (room.config?.displayMessage || isSpeaker(room) ? undefined : ""),
  run: () => chooseEmote(room),
});

function message(room: ChatRoomData): RoomBarButton {
  const { data } = room;
  const proof = Util.isQuorin && oneOf([1, 2], toInt(data.get("need_verify"))); // 1: bind a phone, 2: prove the identity
  const prove = async (type: 1 | 2) => {
    await getManager("main").openAuthDialog({ type });
    room.loadConfig({ optimize: true }); // the response says whether the proof is still needed
  };
  return {
    label: R.string("room_write"),
    picture: R.imagePath("message.svg"),
    refusal: chatBlockReason(room),
    run: () => (proof ? prove(proof) : openChatInput(room)),
  };
}

/** Lets the host of an order room send the boss's order to companions, and end it. */
function dispatch(room: ChatRoomData): Offer {
  const { rid, config, positions, data } = room;
  const order = toSerial(data.get("senderId"));
  const setOrder = (id: Serial) => runInAction(() => data.set("senderId", id));
  if (config?.types !== "order" || !Session.uid || positions[0]?.uid !== Session.uid) return undefined;
  if (order) {
    const end = async () => {
      const reply = await roomApi.orderEnd(rid, order);
      if (reply) setOrder(""); // even a refusal, as a room may leave out the id of an order that has ended
      if (!reply || reply.success === false) await room.loadConfig(); // tells whether the order still runs
    };
    return { label: R.string("end"), ground: "brand", run: end };
  }
  const run = async () => {
    const uid = positions.at(-1)?.uid;
    if (!uid) return Toast.show(R.string("room_no_boss_cant_order"));
    const id = await getManager("room").openRoomOrder({ rid, uid });
    if (id) setOrder(id);
  };
  return { label: R.string("room_send_order"), ground: "brand", run };
}
