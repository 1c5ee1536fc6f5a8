import "./readFilm";
import "./chatEmotes";
import "./movingEmote";
import "./faces";
import "./frames";
import "./roomGrounds";

export { draw } from "./registerPicture";
