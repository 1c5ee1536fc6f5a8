import { R } from "./R";

const keys = ["bill", "music", "small-game", "black", "chook", "radio", "friend", "mic-online", "game", "question"];

/** The categories of rooms, if the service names none. */
export const roomTags = R.array("room_tags").map((label, index) => ({ label, key: keys[index] ?? "" }));
