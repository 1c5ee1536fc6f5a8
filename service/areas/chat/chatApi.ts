import { api } from "../../server/api";
import { nextId, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { registerUploadHandler } from "../../world/uploads";
import { chatGames } from "./chatGames";
import { registerSendableExtra } from "./kinds";

/** The pictures that users keep as emotes: paths by their ids. */
const emotes = persistentMap<number, Map<number, string>>("customEmotes");
const maxEmotes = 100;

registerUploadHandler("editEmote", ({ uid }, { name }) => {
  const own = emotes.getOrCreateMap(uid);
  if ([...own.values()].includes(name)) return; // a retry after a lost response: the file's name is a hash of its content
  if (own.size >= maxEmotes) throw new Refusal(`最多添加${maxEmotes}个表情`);
  own.set(nextId("customEmote"), name);
});

// Allows only own emotes, as any other URL would be fetched by everyone who opens the chat.
registerSendableExtra("custom", ({ icon }, uid) => [...emotes.getOrCreateMap(uid).values()].some((own) => own === icon));

api("account/getusercustomemote", ({ me }) =>
  [...emotes.getOrCreateMap(me.uid)].map(([id, icon]) => ({ id: numberToSerial(id), icon })),
);

api("account/delusercustomemote", ({ me, form }) => {
  for (const id of form.data) emotes.getOrCreateMap(me.uid).delete(serialToNumber(id));
});

api("game/list", () => [...chatGames.values()].map(({ id, name, icon }) => ({ id, name, icon })));
