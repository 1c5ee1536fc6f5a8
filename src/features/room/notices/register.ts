import { layer } from "../page/layer";

layer(() => import("./GlobalRoomMessage"));
