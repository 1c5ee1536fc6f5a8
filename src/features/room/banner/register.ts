import { registerRoomLayer } from "../page/registerRoomLayer";

registerRoomLayer(() => import("./Banner"), "chat");
