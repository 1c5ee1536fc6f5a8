import "./emotes";
import "./faces";
import "./roomGrounds";

export { draw } from "./drawing";
