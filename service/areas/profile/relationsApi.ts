import { countCharacters } from "../../../wire/truncateText";
import { api } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { ownImage } from "../../world/uploads";
import { sendMessage, systemSenderUid } from "../chat/messages";
import { keepReport } from "./keepReport";

/** Checks that this is another existing user. */
function other(me: number, uid: number): number {
  if (uid === me || !accounts.get(uid)) throw new Refusal("用户不存在");
  return uid;
}

api("block/is", ({ me, form }) => (accountRelations.isBlocking(me.uid, form.uid) ? "block" : ""));

/** Pairs of users for whom a block was announced, so that repeated blocking sends only one notice. */
const told = new Set<string>();
const tellings = rateLimit(10, 3_600_000);
function tellBlocked({ uid, name }: Account, other: number) {
  const pair = `${uid} ${other}`;
  if (told.has(pair) || tellings.isOver(uid)) return;
  told.add(pair);
  tellings.count(uid);
  sendMessage(systemSenderUid, other, `${quoteUserText(name)}已将你加入黑名单`);
}

api("block/action", ({ me, form }) => {
  const uid = other(me.uid, form.uid);
  if (form.type === "unblock") return accountRelations.unblock(me.uid, uid);
  tellBlocked(me, uid);
  accountRelations.block(me.uid, uid);
});

api("account/mark", ({ me, form }) => {
  const name = cleanUserText(form.name);
  if (countCharacters(name) > 20) throw new Refusal("备注名不能超过20个字");
  accountRelations.mark(me.uid, other(me.uid, form.target), name);
});

api("cloud/report", ({ me, form }) => {
  const { type, desc, photo } = form;
  if (type < 1 || type > 6) throw new Refusal("请选择举报原因");
  const photos = (photo.match(/"[^"]+"/g) ?? []).map((path) => path.slice(1, -1)).filter((path) => ownImage(me, path));
  keepReport({ by: me.uid, about: other(me.uid, form.to), type, text: desc, photos: photos.slice(0, 9) });
});
