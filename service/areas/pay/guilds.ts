import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

interface Guild {
  id: number;
  name: string;
  /** The uid of the guild's head. */
  head: number;
}

const guilds: Guild[] = [
  { id: 1001, name: "晚风公会", head: 110000007 },
  { id: 1002, name: "星河公会", head: 110047521 },
  { id: 1003, name: "不打烊公会", head: 110095035 },
];

const members = persistentMap<number, number>("guildMembers");

export const guildOf = ({ uid }: Account) => guilds.find(({ id, head }) => id === members.get(uid) || head === uid);

export const guildById = (id: number) => guilds.find((guild) => guild.id === id);
export const guildSizeOf = (guild: Guild) => [...members.values()].filter((id) => id === guild.id).length + 1;

export function joinGuild(me: Account, id: string): Guild {
  if (guildOf(me)) throw new Refusal("你已加入公会");
  const guild = guilds.find((one) => `${one.id}` === id);
  if (!guild) throw new Refusal("公会ID不存在");
  members.set(me.uid, guild.id);
  return guild;
}
