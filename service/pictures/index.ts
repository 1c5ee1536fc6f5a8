import "./clips";
import "./chatEmotes";
import "./emotes";
import "./faces";
import "./frames";
import "./roomGrounds";

export { draw } from "./registerPicture";
