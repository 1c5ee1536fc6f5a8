export { SoundButton } from "./SoundButton";
export { UserCard } from "./UserCard";
