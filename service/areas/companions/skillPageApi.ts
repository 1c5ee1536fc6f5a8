import { publicApi } from "../../server/api";
import { accounts } from "../../world/accounts";
import { serialToNumber } from "../../world/serials";
import { averageScoresFor, averageStars, ratingSumFor } from "./ratingSums";
import { buyersOf } from "./ratings";
import { requireOfferedSkill, skillPage } from "./skillPage";

publicApi("profile/skill", ({ me, form: { uid, pid, id }, platform }) =>
  skillPage(requireOfferedSkill(accounts.get(uid), pid || serialToNumber(id) % 10), me, platform),
);

publicApi("profile/skillScoreTip", ({ form }) => {
  const { who, craft } = requireOfferedSkill(accounts.get(form.uid), form.cid);
  const sum = ratingSumFor(who, craft.cid);
  const [star1 = 0, star2 = 0, star3 = 0, star4 = 0, star5 = 0] = sum.spread;
  const [score1 = 0, score2 = 0, score3 = 0] = averageStars(sum);
  const [scorev1 = 0, scorev2 = 0, scorev3 = 0] = averageScoresFor(craft.cid);
  const past = craft.ways.reduce((sum, { past = 0 }) => sum + past, 0);
  return {
    star1,
    star2,
    star3,
    star4,
    star5,
    score1,
    score2,
    score3,
    scorev1,
    scorev2,
    scorev3,
    orderusernum: buyersOf(who, craft.cid) + Math.ceil(past * 0.7), // some buyers ordered several times
  };
});
