import { api } from "../../server/api";
import { kept, next } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { numberOf, serialOf } from "../../world/serials";
import { uploadedFor } from "../../world/uploads";
import { chatGames } from "./chatGames";
import { peopleSend } from "./kinds";

/** Pictures that people keep among their emotes: paths by their numbers. */
const emotes = kept<number, Map<number, string>>("customEmotes");
const most = 100;

uploadedFor("editEmote", ({ uid }, { name }) => {
  const own = emotes.inner(uid);
  if ([...own.values()].includes(name)) return; // emotes are named after what they show: only the last answer got lost
  if (own.size >= most) throw new Refusal(`最多添加${most}个表情`);
  own.set(next("customEmote"), name);
});

// any other file would be fetched by whoever looks at the chat
peopleSend("custom", ({ icon }, uid) => [...emotes.inner(uid).values()].some((own) => own === icon));

api("account/getusercustomemote", ({ me }) => [...emotes.inner(me.uid)].map(([id, icon]) => ({ id: serialOf(id), icon })));

api("account/delusercustomemote", ({ me, form }) => {
  for (const id of form.data) emotes.inner(me.uid).delete(numberOf(id));
});

api("game/list", () => [...chatGames.values()].map(({ id, name, icon }) => ({ id, name, icon })));
