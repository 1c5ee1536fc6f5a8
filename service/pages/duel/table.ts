import { type Outcome, type Rules, type Side, type Table, turnOf } from "../../areas/duel/Rules";
import { celebrate } from "./celebrate";
import { element } from "./element";
import { faces, mine, tell } from "./faces";
import { openLine } from "./line";

/** What a game draws. */
export interface Play<Move> {
  moves: readonly Move[];
  mine: Side;
  isMyTurn: boolean;
  outcome: Outcome | undefined;
}

const news = element("h1", "news");
news.setAttribute("role", "status");
const note = element("p", "note");
/** Where the game itself is drawn. */
export const board = element("div", "board");

document.body.append(element("header", "players", ...faces.map(({ whole }) => whole)), news, board, note);

/** What stands at the foot. */
export const write = (text: string) => void (note.textContent = text);

const results = { won: "你赢了", lost: "你输了", draw: "平局" };
const reasons = {
  left: { won: "对方离开了游戏", lost: "你离开了游戏" },
  late: { won: "对方超时了", lost: "你超时了" },
};

/** Nothing while the game goes on. */
function resultFor(side: Side, outcome: Outcome | undefined): keyof typeof results | undefined {
  if (outcome === undefined) return undefined;
  if (outcome === 2) return "draw";
  return outcome === side ? "won" : "lost";
}

/**
 * Sits down at the table: `draw` is called with each change, and gives what the headline says while the game goes on.
 * The answer sends a wish. One's own move shows at once, and goes back if the service knows better.
 */
export function sitDown<Move>(rules: Rules<Move>, draw: (play: Play<Move>) => string) {
  let table: Table | undefined;
  let wish: { at: number; wish: unknown } | undefined;
  let isCut = false;
  /** Undefined until he sees it: who comes back to a finished game is not cheered again. */
  let wasOver: boolean | undefined;

  const headlineFor = ({ isAlone }: Table, words: string) => {
    if (isCut) return "正在重新连接…";
    return isAlone ? "等待对方…" : words;
  };

  const show = () => {
    if (!table) return;
    const { outcome, why, left } = table;
    const known = table.moves as Move[];
    const guess = wish && !rules.hasLuck ? rules.judge(known, wish.wish) : undefined;
    const moves = guess === undefined ? known : [...known, guess];
    const turn = turnOf(moves);
    const goesOn = outcome === undefined && rules.outcome(moves) === undefined;
    const words = draw({ moves, mine, isMyTurn: goesOn && !isCut && turn === mine, outcome });
    const result = resultFor(mine, outcome);
    news.textContent = result ? results[result] : headlineFor(table, words);
    if (why && result && result !== "draw") write(reasons[why][result]);
    document.body.dataset.result = result ?? "";
    for (const { side, face, whole } of faces) {
      const isNext = turn === side;
      whole.dataset.state = resultFor(side, outcome) ?? (goesOn && isNext ? "turn" : "");
      face.style.setProperty("--left", `${isNext ? Math.min(left, rules.seconds) : rules.seconds}`);
      face.style.setProperty("--whole", `${rules.seconds}`);
    }
    if (result === "won" && wasOver === false) celebrate();
    wasOver = result !== undefined;
  };

  const send = openLine((heard) => {
    const isBack = isCut && heard !== undefined;
    isCut = !heard;
    if (heard) {
      if (!table) tell({ action: "hideLoading" });
      table = heard;
      if (wish && (wish.at !== heard.moves.length || heard.outcome !== undefined)) wish = undefined;
      if (wish && isBack) send(wish); // it was on its way when the line broke
    }
    show();
  });

  return (wanted: unknown) => {
    if (!table || wish || isCut || turnOf(table.moves) !== mine || rules.judge(table.moves as Move[], wanted) === undefined)
      return;
    wish = { at: table.moves.length, wish: wanted };
    send(wish);
    show();
  };
}
