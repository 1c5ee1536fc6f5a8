/*
 * Turns the votes a client sends into stored ones, and computes the result that one role sees at
 * the end. The position in `parts` gives the role: index 0 is role 1. The first question decides
 * who wins, while the others only add points.
 */
import type { Replies } from "../../../../wire/replies";
import type { Script, ScriptQuestion } from "./script";
import type { CastMember } from "./state";

type Result = Replies["juben/voteResult"];
type Votes = Pick<CastMember, "votes">;

/**
 * Naming several options never counts as right, even if the answer is among them.
 */
const isRight = ({ qid, answer }: ScriptQuestion, { votes }: Votes) => votes[qid]?.length === 1 && votes[qid][0] === answer;

/** All votes, and the result for one role. If the culprit gets more votes than anybody else, those who named him win. */
export function countJubenVotes({ questions, culprit }: Script, parts: readonly Votes[], roleId: number): Result {
  const votersOf = (qid: number, option: number) =>
    parts.flatMap(({ votes }, index) => (votes[qid]?.includes(option) ? index + 1 : []));
  const voteRes = questions.map(({ qid, text, answer, options }) => ({
    qid,
    question: text,
    answer: `${answer}`,
    options: options.map((option) => ({ id: option.id, option: option.text, voteRoles: votersOf(qid, option.id) })),
  }));
  const [main] = questions as [ScriptQuestion];
  const named = (voteRes[0]?.options ?? []).map(({ id, voteRoles }) => ({ isHim: id === main.answer, count: voteRoles.length }));
  // The culprit needs strictly more votes than the next option: 3 against 2 catches him, 2 against
  // 2 does not.
  const most = Math.max(...named.map(({ isHim, count }) => (isHim ? 0 : count)));
  const isCaught = named.some(({ isHim, count }) => isHim && count > most);
  if (roleId === culprit) return { isWin: isCaught ? 0 : 1, identity: 1, score: isCaught ? 0 : 30, voteRes };
  const right = questions.filter((question) => isRight(question, parts[roleId - 1] ?? { votes: {} }));
  const isWon = isCaught && right.includes(main);
  // Two right answers give 10 points, and 20 if the culprit is also caught and named.
  return { isWin: isWon ? 1 : 0, identity: 0, score: right.length * 5 + (isWon ? 10 : 0), voteRes };
}

/** Parses the votes that a client sends: `[{"qid":3,"opts":[7,9]}]`. Unknown questions and options are left out. */
export function parseJubenVotes({ questions }: Script, text = ""): CastMember["votes"] {
  let sent: unknown;
  try {
    sent = JSON.parse(text);
  } catch {
    return {};
  }
  const ballots = (Array.isArray(sent) ? sent : []) as ({ qid?: unknown; opts?: unknown } | null)[];
  const chosen = questions.map(({ qid, options }) => {
    const opts = ballots.find((ballot) => ballot?.qid === qid)?.opts;
    // Filtering the script's own options drops unknown and repeated ids.
    return [qid, options.map(({ id }) => id).filter((id) => Array.isArray(opts) && opts.includes(id))] as const;
  });
  // Questions without a valid option disappear, so an empty vote becomes `{}`.
  return Object.fromEntries(chosen.filter(([, opts]) => opts.length));
}
