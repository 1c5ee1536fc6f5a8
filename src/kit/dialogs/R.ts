import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    notify_you_when_receive: "当收到联系人发送的聊天消息时要通知你吗？",
    base_notify_yes: "提示",
    base_no_notify: "不，谢谢",
  },
});
