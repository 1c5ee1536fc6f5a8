import "./readFilm";
import "./chatEmotes";
import "./movingEmote";
import "./faces";
import "./frames";
import "./roomGrounds";

export { drawPicture } from "./registerPicture";
