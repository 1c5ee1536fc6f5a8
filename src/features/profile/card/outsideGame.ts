import { R } from "../R";

/** "王者荣耀 QQ区": where somebody plays the game that the room is about. Undefined while anything of it is missing. */
export function outsideGame(type: string | undefined, { zone, id }: { zone: string; id: string }): string | undefined {
  const name = type === "chook" ? R.string("game_peace") : type === "king" ? R.string("game_king") : undefined;
  const place = zone === "qq" ? R.string("zone_qq") : zone === "weichat" ? R.string("zone_wechat") : zone;
  return name && place && id ? `${name} ${place}` : undefined;
}
