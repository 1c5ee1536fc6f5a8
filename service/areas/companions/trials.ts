import type { OrderExtra, OrderNoticeExtra, OrderState } from "../../../wire/cards";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, next } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { sendMessage } from "../chat/messages";
import { skills } from "./skills";

/** A short round with a companion that costs nothing. */
interface Trial {
  boss: number;
  companion: number;
  skill: number;
  state: OrderState;
  /** In milliseconds: then it is done, or nobody remembers it. */
  until: number;
}

const trials = kept<number, Trial>("trials");
const notices = 100000014;
const length = 120_000;
const day = 86_400_000;

/** The house tells who ordered how far it is. */
function tell(id: number, { boss, companion, skill, state }: Trial, content: string) {
  const { name = "", cid = 0 } = skills.get(skill) ?? {};
  const extra: OrderNoticeExtra = {
    ...{ id, god: 0 },
    config: {
      ...{ name, cid: `${cid}`, icon: `skill/${cid}.webp`, state, begin_time: Math.floor(now() / 1000), num: 1, uint: "次" },
      ...{ price: 0, version: 0, money: 0, money_subsidy: 0 },
    },
    user: { icon: accounts.get(companion)?.icon ?? "" },
  };
  sendMessage(notices, boss, { content, extra: JSON.stringify(extra) });
}

/** The companion asks whether they may begin. */
export function offerTrial(companion: number, boss: number, skill: number) {
  const id = next("trial");
  trials.add(id, { boss, companion, skill, state: "service_god", until: now() + day });
  const extra: OrderExtra = { type: "order", id, dialog: 1 };
  return { content: `我上号啦，「${skills.get(skill)?.name}」这一单现在开始，可以吗？`, extra: JSON.stringify(extra) };
}

/** The first decision holds. */
export function decideTrial(me: Account, id: number, accepts: boolean): OrderState {
  const trial = trials.get(id);
  if (trial?.boss !== me.uid) throw new Refusal("订单不存在");
  if (trial.state !== "service_god") return trial.state;
  trial.state = accepts ? "service_accept" : "service_reject";
  if (!accepts) return trial.state;
  trial.until = now() + length;
  tell(id, trial, `${accounts.get(trial.companion)?.name} 已开始服务`);
  return trial.state;
}

export function endTrials() {
  for (const [id, trial] of trials) {
    if (now() < trial.until) continue;
    if (trial.state === "service_accept") tell(id, { ...trial, state: "service_complete" }, "服务已完成");
    trials.delete(id);
  }
}
