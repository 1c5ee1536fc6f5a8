import { card } from "../../link/im/cards";

card("image", undefined, "[图片]");
card("voice", undefined, "[语音]");
card("map", undefined, "[位置]");
card("rcnotify", undefined, "[消息撤回]");
