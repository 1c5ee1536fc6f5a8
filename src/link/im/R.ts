/*
 * Holds the user-visible texts of messaging under fixed keys. messagePreviewText builds its key as
 * "line_" plus the content type, so "image" finds line_image, and a type outside contentTypes gets
 * line_unknown; renaming such a key breaks that lookup.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    line_image: "[图片]",
    line_voice: "[语音]",
    line_map: "[位置]",
    line_rcnotify: "[消息撤回]",
    line_unknown: "[未知消息]",
    adversary_hasnt_answer: "对方还没有回答你的问题！",
    base_truth_word: "[真心话]",
    invite_game_together: "邀你一起玩游戏",
    base_video_call: "视频通话",
    base_audio_call: "语音通话",
    asking_with_you: "正在请求与你",
    file_damaged: "图片已损坏，无法发送",
  },
  arrays: {
    msg_send_failed_type: [
      "拉黑后无法聊天",
      "一秒钟最多能发送5条消息",
      "你已不在当前讨论组中",
      "你已不在当前群组中",
      "你在当前群组中已被禁言",
      "通话鉴权失败,请稍后",
      "当前连接不可用(30001),请稍后",
      "当前连接不可用(30002),请稍后",
      "消息响应超时",
      "消息大小超过限制",
      "请求内存分配失败，请重试",
      "Token失效，请重试",
      "你已被封禁，请联系APP管理员",
      "你在其它设备已经登录，此设备已下线",
    ],
  },
});
