import { api, publicApi } from "../../server/api";
import { Refusal } from "../../world/Refusal";
import { chosenInterests, interests } from "./interests";

const known = new Set(interests.flatMap(({ data }) => data.map(({ cid }) => cid)));

publicApi("home/allIn", () => interests);

api("profile/chooseInterest", ({ me, form }) => {
  const cids = (form.cids.match(/\d+/g) ?? []).map(Number).filter((cid) => known.has(cid));
  if (!cids.length) throw new Refusal("请选择至少一个兴趣标签");
  chosenInterests.set(me.uid, [...new Set(cids)]);
});
