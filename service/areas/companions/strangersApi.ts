import { ageOf } from "../../../wire/age";
import { publicApi, ReplyWithExtras } from "../../server/api";
import { stablePage } from "../../server/stablePage";
import { type Account, isHiddenFromStrangers } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { interestsOf } from "./interests";
import { gamePurpose, purposeOf, strangerRowOf, strangersTo } from "./strangers";

/** Users who are online come first. */
const order = (a: Account, b: Account) => Number(presence.isOnline(b.uid)) - Number(presence.isOnline(a.uid)) || a.uid - b.uid;

publicApi("home/strangerlistnew", ({ me, device, form }) => {
  const { sex, agemin: from = 0, agemax, pageSize = 20 } = form;
  const to = agemax || Number.POSITIVE_INFINITY;
  const wanted = new Set(form.cid?.match(/[1-9]\d*/g)?.map(Number));
  const size = Math.min(50, Math.max(1, pageSize));
  const likes = (who: Account) => interestsOf(who).find(({ cid }) => wanted.has(cid));
  const people = strangersTo(me)
    .filter((who) => !isHiddenFromStrangers(who))
    .filter((who) => !sex || who.sex === sex)
    .filter(({ birthday }) => ageOf(birthday, now()) >= from && ageOf(birthday, now()) <= to)
    .filter((who) => form.city !== "city" || cityOf(who).code === form.cityCode)
    .filter((who) => !wanted.size || likes(who))
    .sort(order);
  const { rows, more } = stablePage({ me, device }, "strangers", people, ({ uid }) => uid, form.page, size);
  const page = rows.map((who) => {
    const purpose = wanted.size ? gamePurpose(likes(who)?.name ?? "") : purposeOf(who);
    return { ...strangerRowOf(who, me), ...purpose, _name: who.name, tagName: purpose._name, city: cityOf(who).name };
  });
  return new ReplyWithExtras(page, { more });
});
