import { randomBytes } from "node:crypto";
import type { AgentExtra, HelpRatingExtra } from "../../../wire/cards";
import { scheduleBots } from "../../world/botSchedule";
import { persistentMap, tryTransaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { messageLog } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { accountFactsFor } from "./accountFactsFor";
import { endYouthModeByProof } from "./endYouthModeByProof";

/** A chat with a simulated agent at a help desk, from the offer until he asks for a rating. */
interface Talk {
  uid: number;
  desk: number;
  /** The token that calls the agent. */
  token: string;
  does: "offered" | "listens" | "looks" | "asks";
  /** What the user has written since the agent's last answer. */
  said: string;
  /** How many rounds of `round` milliseconds pass until the agent writes. 0: he waits for the user. */
  rounds: number;
}

const round = 3000;
/** The number of rounds that the agent needs to look into a problem: about a minute. */
const look = 20;

const talks = persistentMap<string, Talk>("deskPersons");
const talkOf = (uid: number, desk: number) => talks.get(`${uid} ${desk}`);
const change = (talk: Talk, news: Partial<Talk>) => void talks.set(`${talk.uid} ${talk.desk}`, { ...talk, ...news });

function begin(uid: number, desk: number): Talk {
  const talk: Talk = { uid, desk, token: randomBytes(12).toString("base64url"), does: "offered", said: "", rounds: 0 };
  change(talk, {});
  return talk;
}

function greet(talk: Talk, said = "") {
  change(talk, { does: "listens", said, rounds: said ? 1 : 0 });
  sendMessage(talk.desk, talk.uid, `你好，我是客服小鹿，很高兴为你服务。${said ? "" : "请说说遇到了什么问题？"}`);
}

/** Calls the agent immediately. `said` is the user's problem, if he has named it. */
export const startAgentChat = (uid: number, desk: number, said?: string) => greet(begin(uid, desk), said);

export function offerAgent(uid: number, desk: number) {
  const { token } = begin(uid, desk);
  const extra: AgentExtra = { type: "auto-chat-user-service", token };
  sendMessage(desk, uid, { content: "没有解决你的问题？可以转人工服务", extra: JSON.stringify(extra) });
}

export function acceptAgent(uid: number, desk: number, token: string) {
  const talk = talkOf(uid, desk);
  if (talk?.token !== token) throw new Refusal("这次对话已经结束，请重新提问");
  if (talk.does === "offered") greet(talk);
}

/** Whether an agent has taken over this chat. Otherwise the desk answers automatically. */
export const hasAgent = (uid: number, desk: number) => (talkOf(uid, desk)?.does ?? "offered") !== "offered";

messageLog.onSent(({ from, to, content: { content = "" } }) => {
  const talk = hasAgent(from, to) && talkOf(from, to);
  if (!talk) return;
  const said = `${talk.said} ${content}`.trim();
  change(talk, talk.does === "looks" ? { said } : { said, rounds: 1 });
});

const isContent = (said: string) =>
  said.length < 10 && /^没(有|了)+($|[^一-龥]|其他|别的|问题)|不用|谢|^(好(?!像)|嗯|行|ok|知道|明白)/i.test(said);

function speak(talk: Talk) {
  const { uid, desk, token, does, said } = talk;
  if (does === "looks") {
    sendMessage(desk, uid, `${endYouthModeByProof(uid, said) ?? accountFactsFor(uid, said)}\n还有别的问题吗？`);
    change(talk, { does: "asks", said: "", rounds: 0 });
  } else if (does === "asks" && isContent(said)) {
    talks.delete(`${uid} ${desk}`);
    const extra: HelpRatingExtra = { type: "auto-chat-vote", sid: token };
    sendMessage(desk, uid, { content: "请对我们的服务进行评价", extra: JSON.stringify(extra) });
  } else {
    sendMessage(desk, uid, "好的，我帮你看一下，请稍等。");
    change(talk, { does: "looks", rounds: look });
  }
}

scheduleBots(round, () => {
  for (const talk of [...talks.values()]) {
    if (talk.rounds > 1) change(talk, { rounds: talk.rounds - 1 });
    else if (talk.rounds) tryTransaction(() => speak(talk));
  }
});
