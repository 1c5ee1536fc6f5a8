import { R } from "./R";

const keys = ["bill", "music", "small-game", "black", "chook", "radio", "friend", "mic-online", "game", "question"];

/** What rooms are about where the service names nothing else. */
export const roomTags = R.array("room_tags").map((label, index) => ({ label, key: keys[index] ?? "" }));
