import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    say_hi: "打招呼",
    few_people_say_hi: "有%1个人和你打招呼",
    office: "官方",
    set_top: "置顶",
    cancel_set_top: "取消置顶",
    delete: "删除",
    operate_options: "操作选项",
    all_have_read: "全部已读",
    no_message: "还没有消息，去和大家打个招呼吧",
    no_greeting: "暂时没有人和你打招呼",
  },
  pictures,
});
