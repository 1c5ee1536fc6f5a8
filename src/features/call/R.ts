import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    chat_request_failed_retry: "请求失败，请重试",
    call_init: "请选择是否接听",
    call_wait: "正在加入频道",
    call_join: "语音通话中",
    call_withheld: "麦克风暂时不可用",
    call_error: "即将退出",
    call_mute: "静音",
    call_cancel: "取消",
    call_answer: "接听",
    call_loud: "外放",
    call_back_again: "再按一次返回将结束通话",
    call_interrupted: "网络连接中断，正在重试",
    call_no_answer: "长时间未响应",
    call_no_voice: "语音连接失败",
    call_need_microphone: "需要开启麦克风权限",
    call_open_settings: "打开权限",
  },
  arrays: {
    /** Why the other side ended the call, by the number of the reason. */
    call_ends: [
      "通话已结束",
      "对方已取消通话",
      "对方长时间未响应",
      "对方已拒绝通话",
      "对方正忙，无法接听",
      "对方系统异常，无法接听",
    ],
  },
  pictures,
});
