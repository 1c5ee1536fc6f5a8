import { api } from "../../server/api";
import { nextId, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { fromSerial, numberToSerial } from "../../world/serials";
import { registerUploadHandler } from "../../world/uploads";
import { chatGames } from "./chatGames";
import { registerSendableExtra } from "./kinds";

/** Pictures that people keep among their emotes: paths by their numbers. */
const emotes = persistentMap<number, Map<number, string>>("customEmotes");
const most = 100;

registerUploadHandler("editEmote", ({ uid }, { name }) => {
  const own = emotes.getOrCreateMap(uid);
  if ([...own.values()].includes(name)) return; // emotes are named after what they show: only the last answer got lost
  if (own.size >= most) throw new Refusal(`最多添加${most}个表情`);
  own.set(nextId("customEmote"), name);
});

// any other file would be fetched by whoever looks at the chat
registerSendableExtra("custom", ({ icon }, uid) => [...emotes.getOrCreateMap(uid).values()].some((own) => own === icon));

api("account/getusercustomemote", ({ me }) =>
  [...emotes.getOrCreateMap(me.uid)].map(([id, icon]) => ({ id: numberToSerial(id), icon })),
);

api("account/delusercustomemote", ({ me, form }) => {
  for (const id of form.data) emotes.getOrCreateMap(me.uid).delete(fromSerial(id));
});

api("game/list", () => [...chatGames.values()].map(({ id, name, icon }) => ({ id, name, icon })));
