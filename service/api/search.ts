import type { Finding } from "../../wire/search";
import { groups } from "../im/groups";
import { openApi } from "../server/api";
import { accounts } from "../world/accounts";
import { relations } from "../world/relations";

const most = 50;

/** By the whole number, or by a piece of the name; who blocked the asker is not found. */
openApi("search/user", ({ me, form }) => {
  const keyword = (form.k ?? "").trim().toLowerCase();
  if (!keyword) return [];
  const number = keyword.replaceAll("·", ""); // as pages write it
  const fits = (id: number, name: string) => `${id}` === number || name.toLowerCase().includes(keyword);
  const families = groups
    .families()
    .filter(({ id, name }) => fits(id, name))
    .map(
      ({ id, name, icon, members }): Finding => ({
        type: "fleet",
        uid: `${id}`,
        name,
        icon,
        hot: 0,
        follow: 0,
        prefix: "",
        state: me && members.includes(me.uid) ? "normal" : "none",
      }),
    );
  const people = [...accounts.all.values()]
    .filter(({ uid, name, deleted }) => deleted < 2 && fits(uid, name) && !(me && relations.isApart(me.uid, uid)))
    .sort((a, b) => relations.fans(b.uid).length - relations.fans(a.uid).length)
    .map(
      ({ uid, name, icon, title }): Finding => ({
        type: "user",
        uid: `${uid}`,
        name,
        icon,
        hot: title >= 4 ? 1 : 0,
        follow: me && relations.isFollowing(me.uid, uid) ? 1 : 0,
        prefix: "",
        state: "",
      }),
    );
  return [...families.slice(0, most), ...people.slice(0, most)];
});
