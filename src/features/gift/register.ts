import type { Serial } from "../../../wire/requestSchema";
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface GiftSheetArgs {
  scene: "room" | "private" | "order";
  /** The receiver. 0: the user chooses among the people on the seats. */
  target: number;
  order?: Serial;
  startsWithBag?: boolean;
}

/** An item of the user's bag, and how many of it to give. */
export interface SendGiftArgs {
  cid: Serial;
  name: string;
  num: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** Returns whether a gift was given. */
    "/gifts": { args: GiftSheetArgs; gives: boolean };
    "/sendGift": { args: SendGiftArgs };
  }
}

declare module "../../base/managers" {
  interface GiftManager {
    /** Loads the code of the sheet before the first tap. */
    prepare(): Promise<unknown>;
    /** Opens the gift sheet in the user's current room. `initialPage` 1 shows his bag. */
    showRoomGiftPanel(options: { rid: number; uid: number; initialPage?: number }): PageResult<boolean>;
    showPrivateGiftPanel(options: { uid: number }): PageResult<boolean>;
    showOrderGiftPanel(options: { oid: Serial }): PageResult;
    openSendGift(present: SendGiftArgs): PageResult;
  }
}

const load = () => import("./GiftSheet");
registerScreen("/gifts", load, { kind: "sheet", needsPause: true });
registerScreen("/sendGift", () => import("./friend/SendGiftScreen"));

registerManager("gift", {
  prepare: load,
  showRoomGiftPanel: ({ uid, initialPage }) =>
    stack.push("/gifts", { scene: "room", target: uid, startsWithBag: initialPage === 1 }),
  showPrivateGiftPanel: ({ uid }) => stack.push("/gifts", { scene: "private", target: uid }),
  showOrderGiftPanel: async ({ oid }) => void (await stack.push("/gifts", { scene: "order", target: 0, order: oid })),
  openSendGift: (present) => stack.push("/sendGift", present),
});
