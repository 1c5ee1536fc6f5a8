import { type BoardState, type DuelOutcome, type PlayerIndex, type Rules, turnOf } from "../../areas/duel/Rules";
import { celebrate } from "./celebrate";
import { connectToDuel } from "./connectToDuel";
import { element, updateKeyedChildren } from "./element";
import { faces, ownIndex, tellApp } from "./faces";

/** The state of a game, as its page draws it. */
export interface DuelPageState<Move> {
  moves: readonly Move[];
  mine: PlayerIndex;
  isMyTurn: boolean;
  outcome: DuelOutcome | undefined;
}

const news = element("h1", "news");
news.setAttribute("role", "status");
const note = element("p", "note");
note.ariaLive = "polite";
/** The element in which the game is drawn. */
export const board = element("div", "board");

/** For screen readers only: the list of moves, and in `hurry` a warning when time runs out. */
const told = element("div", "told");
told.setAttribute("role", "log");
const hurry = element("p", "told");
hurry.ariaLive = "polite";

document.body.append(element("header", "players", ...faces.map(({ whole }) => whole)), news, board, note, hurry);

/** Writes the text below the board. */
export const writeNote = (text: string) => void (note.textContent = text);

const results = { won: "你赢了", lost: "你输了", draw: "平局" };
const reasons = {
  left: { won: "对方离开了游戏", lost: "你离开了游戏" },
  late: { won: "对方超时了", lost: "你超时了" },
};

/** The result for one player; undefined while the game goes on. */
function resultFor(side: PlayerIndex, outcome: DuelOutcome | undefined): keyof typeof results | undefined {
  if (outcome === undefined) return undefined;
  if (outcome === 2) return "draw";
  return outcome === side ? "won" : "lost";
}

interface Game<Move> {
  rules: Rules<Move>;
  /** Draws the game after each change. Returns the headline to show while the game goes on. */
  draw(play: DuelPageState<Move>): string;
  inWords(move: Move): string;
}

/**
 * Connects the page to its game. Returns a function that makes a move: it shows immediately, and is taken back if the service
 * refuses it.
 */
export function startBoard<Move>({ rules, draw, inWords }: Game<Move>) {
  let table: BoardState | undefined;
  let wish: { at: number; wish: unknown } | undefined;
  let isCut = false;
  /** Undefined before the first message, so that confetti does not fall again when the user returns to a finished game. */
  let wasOver: boolean | undefined;
  let warning: ReturnType<typeof setTimeout> | undefined;

  const headlineFor = ({ isAlone }: BoardState, words: string) => {
    if (isCut) return "正在重新连接...";
    return isAlone ? "等待对方..." : words;
  };

  const show = () => {
    if (!table) return;
    const { outcome, why, left } = table;
    const known = table.moves as Move[];
    const guess = wish && !rules.hasLuck ? rules.judge(known, wish.wish) : undefined;
    const moves = guess === undefined ? known : [...known, guess];
    const turn = turnOf(moves);
    const goesOn = outcome === undefined && rules.outcome(moves) === undefined;
    const words = draw({ moves, mine: ownIndex, isMyTurn: goesOn && !isCut && turn === ownIndex, outcome });
    const result = resultFor(ownIndex, outcome);
    news.textContent = result ? results[result] : headlineFor(table, words);
    if (why && result && result !== "draw") writeNote(reasons[why][result]);
    document.body.dataset.result = result ?? "";
    for (const { side, face, whole } of faces) {
      const isNext = turn === side;
      whole.dataset.state = resultFor(side, outcome) ?? (goesOn && isNext ? "turn" : "");
      face.style.setProperty("--left", `${isNext ? Math.min(left, rules.seconds) : rules.seconds}`);
      face.style.setProperty("--whole", `${rules.seconds}`);
    }
    const lines = moves.map((move, at) => `${at % 2 === ownIndex ? "你" : "对方"}：${inWords(move)}`);
    updateKeyedChildren(told, lines, (at) => element("p", "", lines[at] ?? ""));
    if (!told.isConnected) document.body.append(told); // added only now, so that earlier moves are not read out
    clearTimeout(warning);
    hurry.textContent = "";
    if (goesOn && turn === ownIndex) warning = setTimeout(() => (hurry.textContent = "时间快到了"), (left - 10) * 1000);
    if (result === "won" && wasOver === false) celebrate();
    wasOver = result !== undefined;
  };

  const send = connectToDuel((heard) => {
    const isBack = isCut && heard !== undefined;
    isCut = !heard;
    if (heard) {
      if (!table) tellApp({ action: "hideLoading" });
      table = heard;
      if (wish && (wish.at !== heard.moves.length || heard.outcome !== undefined)) wish = undefined;
      if (wish && isBack) send(wish); // the move may have been lost with the connection
    }
    show();
  });

  return (wanted: unknown) => {
    if (!table || wish || isCut || turnOf(table.moves) !== ownIndex || rules.judge(table.moves as Move[], wanted) === undefined)
      return;
    wish = { at: table.moves.length, wish: wanted };
    send(wish);
    show();
  };
}
