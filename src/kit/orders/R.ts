import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    chat_with_text: "图文聊天",
    chat_with_video: "视频通话",
    chat_with_audio: "语音连麦",
    chat_offline: "线下约见",

    not_paid: "未支付",
    wait_pay: "等你支付",
    wait_pay_other: "等对方支付",
    wait_accept: "等你接单",
    wait_accept_other: "等对方接单",
    wait_start: "等你开始",
    wait_start_other: "等对方开始",
    wait_agree: "等你答复",
    wait_agree_other: "等对方答复",
    wait_finish: "等你完成",
    wait_finish_other: "等对方完成",
    wait_refund: "等你处理退款",
    wait_refund_other: "等对方处理退款",
    wait_appeal: "等你决定是否申诉",
    wait_appeal_other: "等对方决定是否申诉",
    wait_house: "等平台处理",
    wait_rating: "等你评价",

    finish_early: "服务还没有开始，完成后%1将立即支付给对方，确定要完成吗？",
  },
});
