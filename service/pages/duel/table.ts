import { type Outcome, type Rules, type Side, type Table, turnOf } from "../../areas/duel/Rules";
import { openLine } from "./line";

declare const Bridge: { postMessage(text: string): void };

/** What a game draws. */
export interface Play<Move> {
  moves: readonly Move[];
  mine: Side;
  isMyTurn: boolean;
  outcome: Outcome | undefined;
}

const tell = (message: object) => Bridge.postMessage(JSON.stringify(message));

function element<Name extends keyof HTMLElementTagNameMap>(name: Name, className: string, ...inside: (Node | string)[]) {
  const made = document.createElement(name);
  made.className = className;
  made.append(...inside);
  return made;
}

const { uid, players } = window.__config;
const mine = (players[0]?.uid === uid ? 0 : 1) as Side;

/** The two faces, oneself at the left. A tap on one's own switches the microphone. */
const faces = [mine, (1 - mine) as Side].map((side) => {
  const player = players[side];
  const picture = element("img", "picture");
  picture.src = player?.icon ?? "";
  picture.alt = "";
  const crown = element("img", "crown");
  crown.src = "crown.webp";
  crown.alt = "";
  const face = element("button", "face", element("span", "time"), picture, element("span", "mic"), crown);
  face.onclick = () => tell({ action: "profile", data: { uid: player?.uid } });
  face.disabled = side !== mine;
  const extra = element("b", "extra");
  return {
    side,
    uid: player?.uid,
    face,
    extra,
    whole: element("div", "player", face, element("span", "name", player?.name ?? ""), extra),
  };
});

const news = element("h1", "news");
news.setAttribute("role", "status");
const note = element("p", "note");
/** Where the game itself is drawn. */
export const board = element("div", "board");

document.body.append(element("header", "players", ...faces.map(({ whole }) => whole)), news, board, note);

Object.assign(window, {
  enableMic(who: number, isOn: boolean) {
    for (const { uid, face } of faces) if (uid === who) face.dataset.mic = isOn ? "on" : "off";
  },
});

/** What stands at the foot, and beside somebody's name. */
export const write = (text: string) => void (note.textContent = text);
export function writeAt(side: Side, text: string) {
  for (const face of faces) if (face.side === side) face.extra.textContent = text;
}

const results = { won: "你赢了", lost: "你输了", draw: "平局" };
const reasons = {
  left: { won: "对方离开了游戏", lost: "你离开了游戏" },
  late: { won: "对方超时了", lost: "你超时了" },
};

function celebrate() {
  const colors = ["#ff4981", "#92cfff", "#ffa844", "#c77dff", "#ff9fbc"];
  for (let index = 0; index < 22; index++) {
    const piece = element("i", "confetti");
    const part = (from: number, to: number) => from + Math.random() * (to - from);
    piece.style.cssText = `left:${part(2, 96)}%;background:${colors[index % colors.length]};--turn:${part(-500, 500)}deg;--drift:${part(-50, 50)}px;animation-duration:${part(1.6, 3)}s;animation-delay:${part(0, 0.5)}s;border-radius:${index % 3 ? 2 : 9}px`;
    piece.onanimationend = () => piece.remove();
    document.body.append(piece);
  }
}

/**
 * Sits down at the table: `draw` is called with each change, and gives what the headline says while the game goes on.
 * The answer sends a wish. One's own move shows at once, and goes back if the service knows better.
 */
export function sitDown<Move>(rules: Rules<Move>, draw: (play: Play<Move>) => string) {
  let table: Table | undefined;
  let wish: { at: number; wish: unknown } | undefined;
  let isCut = false;
  let wasOver: boolean | undefined;

  const show = () => {
    if (!table) return;
    const known = table.moves as Move[];
    const guess = wish && rules.judge(known, wish.wish);
    const moves = guess === undefined ? known : [...known, guess];
    const { outcome, why } = table;
    const isOver = outcome !== undefined;
    const turn = turnOf(moves);
    const ends = isOver || rules.outcome(moves) !== undefined;
    const words = draw({ moves, mine, isMyTurn: !ends && !isCut && turn === mine, outcome });
    const result = outcome === 2 ? "draw" : outcome === mine ? "won" : "lost";
    news.textContent = isOver ? results[result] : isCut ? "正在重新连接…" : table.isAlone ? "等待对方…" : words;
    if (isOver && why && result !== "draw") write(reasons[why][result]);
    document.body.dataset.result = isOver ? result : "";
    const stateOf = (side: Side) => {
      if (!isOver) return turn === side && !ends ? "turn" : "";
      if (outcome === 2) return "";
      return outcome === side ? "won" : "lost";
    };
    for (const { side, face, whole } of faces) {
      whole.dataset.state = stateOf(side);
      face.style.setProperty("--left", `${turn === side ? Math.min(table.left, rules.seconds) : rules.seconds}`);
      face.style.setProperty("--whole", `${rules.seconds}`);
    }
    if (isOver && wasOver === false && result === "won") celebrate();
    wasOver = isOver;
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
