import { boardLines, fiveInARow, pointAt, winningRow } from "../../../areas/duel/fiveInARow";
import { updateKeyedChildren } from "../element";
import { playKnock } from "../playKnock";
import { board, type DuelPageState, startBoard, writeNote } from "../table";

const [edge, gap] = [24, 31];
const size = edge * 2 + gap * (boardLines - 1);
const placeOf = (point: number) => [edge + (point % boardLines) * gap, edge + Math.floor(point / boardLines) * gap] as const;

const all = Array.from({ length: boardLines }, (_, index) => edge + index * gap);
const grid = all.map((at) => `M${at} ${edge}V${size - edge}M${edge} ${at}H${size - edge}`).join("");
const marks = [24, 30, 60, 90, 96].map(placeOf).map(([x, y]) => `<circle cx="${x}" cy="${y}" r="2.6"/>`);

const pointsOfRow = `<div role="row">${'<button role="gridcell" tabindex="-1"></button>'.repeat(boardLines)}</div>`;

board.innerHTML = `<svg viewBox="0 0 ${size} ${size}" aria-hidden="true">
  <defs>
    <linearGradient id="wood" x2=".6" y2="1"><stop stop-color="#ffd79a"/><stop offset="1" stop-color="#eca05f"/></linearGradient>
    <radialGradient id="side0" cx=".36" cy=".3" r=".75"><stop stop-color="#7c6ba6"/><stop offset=".5" stop-color="#3b2f5e"/><stop offset="1" stop-color="#241b40"/></radialGradient>
    <radialGradient id="side1" cx=".36" cy=".3" r=".8"><stop stop-color="#fff"/><stop offset=".6" stop-color="#f6f1fd"/><stop offset="1" stop-color="#cfc3e3"/></radialGradient>
  </defs>
  <rect width="${size}" height="${size}" rx="20" fill="url(#wood)"/>
  <path class="grid" d="${grid}"/><g class="marks">${marks.join("")}</g>
  <path class="aim"/><g class="stones"></g><g class="row"></g>
</svg><div class="points" role="grid" aria-label="棋盘">${pointsOfRow.repeat(boardLines)}</div>`;

const find = (name: string) => board.querySelector(`.${name}`) as SVGElement;
const [aim, stones, row] = [find("aim"), find("stones"), find("row")];
/** A button for each point, for keyboards and screen readers. Touches go to the board, where a finger can still move. */
const points = [...board.querySelectorAll("button")];

function stone(point: number, side: number) {
  const [x, y] = placeOf(point);
  const made = document.createElementNS("http://www.w3.org/2000/svg", "g");
  made.innerHTML = `<ellipse cx="${x}" cy="${y + 2}" rx="13.4" ry="13" class="shade"/><circle cx="${x}" cy="${y}" r="13.4" fill="url(#side${side})"/><circle cx="${x}" cy="${y}" r="3" class="last"/>`;
  return made;
}

let play: DuelPageState<number> | undefined;

function drawStones(moves: readonly number[]) {
  const before = stones.children.length;
  updateKeyedChildren(stones, moves.map(String), (at) => stone(moves[at] ?? 0, at % 2));
  if (play && moves.length > before) playKnock(moves.length % 2 ? 620 : 760);
}

function drawRow(found: readonly number[]) {
  const dots = found.map(placeOf);
  const key = dots.join(" ");
  if (row.dataset.key === key) return;
  row.dataset.key = key;
  row.innerHTML = dots.length
    ? `<polyline points="${key}" pathLength="1"/>${dots.map(([x, y]) => `<circle cx="${x}" cy="${y}" r="5"/>`).join("")}`
    : "";
}

const colors = ["黑", "白"];

const nameOf = (point: number) => `${Math.floor(point / boardLines) + 1} 行 ${(point % boardLines) + 1} 列`;

function namePoints(moves: readonly number[]) {
  for (const [point, button] of points.entries()) {
    const at = moves.indexOf(point);
    button.ariaLabel = `${nameOf(point)}，${at < 0 ? "空" : `${colors[at % 2]}子`}`;
  }
}

const put = startBoard({
  rules: fiveInARow,
  inWords: nameOf,
  draw(now) {
    const { moves, mine, isMyTurn, outcome } = now;
    drawStones(moves);
    drawRow(winningRow(moves) ?? []);
    namePoints(moves);
    play = now;
    if (outcome === undefined) writeNote(`你执${colors[mine]}，先连成五子的一方获胜`);
    else if (outcome === 2) writeNote("棋盘下满了，旗鼓相当");
    else writeNote(`执${colors[outcome]}，第 ${moves.length} 手连成五子`);
    return isMyTurn ? "轮到你了" : "对方思考中...";
  },
});

/** The point nearest to the finger. */
function pointUnder({ clientX, clientY }: PointerEvent) {
  const { left, top, width } = board.getBoundingClientRect();
  const lineUnder = (at: number) => Math.round(((at / width) * size - edge) / gap);
  return pointAt(lineUnder(clientX - left), lineUnder(clientY - top));
}

/** Shows with two lines where the stone will be placed when the finger is lifted. */
function aimAt(point: number) {
  const isFree = point >= 0 && play?.isMyTurn && !play.moves.includes(point);
  const [x, y] = placeOf(point);
  aim.setAttribute("d", isFree ? `M${x} 6V${size - 6}M6 ${y}H${size - 6}` : "");
}

board.onpointerdown = (event) => {
  board.setPointerCapture(event.pointerId);
  aimAt(pointUnder(event));
};
board.onpointermove = (event) => event.buttons && aimAt(pointUnder(event));
board.onpointercancel = () => aimAt(-1);
board.onpointerup = (event) => {
  aimAt(-1);
  put(pointUnder(event));
};

board.onclick = ({ target }) => put(points.indexOf(target as HTMLButtonElement));

const steps: Record<string, readonly [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** The point that the Tab key reaches. The arrow keys move on from there. */
let reached = points[pointAt((boardLines - 1) / 2, (boardLines - 1) / 2)];
if (reached) reached.tabIndex = 0;
board.addEventListener("focusin", ({ target }) => {
  if (reached) reached.tabIndex = -1;
  reached = target as HTMLButtonElement;
  reached.tabIndex = 0;
});
board.onkeydown = (event) => {
  const step = steps[event.key];
  if (!step) return;
  event.preventDefault();
  const from = points.indexOf(event.target as HTMLButtonElement);
  points[pointAt((from % boardLines) + step[0], Math.floor(from / boardLines) + step[1])]?.focus();
};
