import { layer } from "../page/layer";

layer(() => import("./Banner"), "chat");
