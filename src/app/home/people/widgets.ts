export { AudioPlay } from "./AudioPlay";
export { SoundButton } from "./SoundButton";
export { UserCard } from "./UserCard";
