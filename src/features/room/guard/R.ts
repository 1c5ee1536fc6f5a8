/*
 * Holds the texts and pictures for guards. `room_guards` is ordered by type, so its first name
 * belongs to type 1, and callers subtract 1 to find a name.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_protect_type: "守护类型",
    room_protect_full_notice: "此守护位已满，暂时无法上麦",
    room_open_some_protect: "开通%1守护",
    room_protect_rights: "%1守护专属特权",
    room_protect_someone: "%1守护位",
    room_protect_medal: "守护勋章",
    room_open_now: "立即开通",
    room_renewal_protect: "续费守护",
    room_open_success: "开通成功",
    room_coupn_use_notice: "该优惠券仅限首次充值的全新用户使用，请充值后再来使用!",
    room_protect_period: "/7天",
  },
  arrays: { room_guards: ["黄金", "白银", "青铜"] },
  pictures,
});
