import { five, lines, winningRow } from "../../../areas/duel/five";
import { knock } from "../sound";
import { board, type Play, sitDown, write } from "../table";

const [edge, gap] = [24, 31];
const size = edge * 2 + gap * (lines - 1);
const placeOf = (point: number) => [edge + (point % lines) * gap, edge + Math.floor(point / lines) * gap] as const;

const all = Array.from({ length: lines }, (_, index) => edge + index * gap);
const grid = all.map((at) => `M${at} ${edge}V${size - edge}M${edge} ${at}H${size - edge}`).join("");
const marks = [24, 30, 60, 90, 96].map(placeOf).map(([x, y]) => `<circle cx="${x}" cy="${y}" r="2.6"/>`);

board.innerHTML = `<svg viewBox="0 0 ${size} ${size}">
  <defs>
    <linearGradient id="wood" x2=".6" y2="1"><stop stop-color="#ffd79a"/><stop offset="1" stop-color="#eca05f"/></linearGradient>
    <radialGradient id="side0" cx=".36" cy=".3" r=".75"><stop stop-color="#7c6ba6"/><stop offset=".5" stop-color="#3b2f5e"/><stop offset="1" stop-color="#241b40"/></radialGradient>
    <radialGradient id="side1" cx=".36" cy=".3" r=".8"><stop stop-color="#fff"/><stop offset=".6" stop-color="#f6f1fd"/><stop offset="1" stop-color="#cfc3e3"/></radialGradient>
  </defs>
  <rect width="${size}" height="${size}" rx="20" fill="url(#wood)"/>
  <path class="grid" d="${grid}"/><g class="marks">${marks.join("")}</g>
  <path class="aim"/><g class="stones"></g><g class="row"></g>
</svg>`;

const find = (name: string) => board.querySelector(`.${name}`) as SVGElement;
const [aim, stones, row] = [find("aim"), find("stones"), find("row")];

function stone(point: number, side: number) {
  const [x, y] = placeOf(point);
  const made = document.createElementNS("http://www.w3.org/2000/svg", "g");
  made.innerHTML = `<ellipse cx="${x}" cy="${y + 2}" rx="13.4" ry="13" class="shade"/><circle cx="${x}" cy="${y}" r="13.4" fill="url(#side${side})"/><circle cx="${x}" cy="${y}" r="3" class="last"/>`;
  made.dataset.point = `${point}`;
  return made;
}

let play: Play<number> | undefined;

function drawStones(moves: readonly number[]) {
  const shown = [...stones.children] as SVGElement[];
  const same = shown.findIndex(({ dataset }, index) => dataset.point !== `${moves[index]}`);
  const kept = same < 0 ? shown.length : same;
  for (const old of shown.slice(kept)) old.remove();
  stones.append(...moves.slice(kept).map((point, index) => stone(point, (kept + index) % 2)));
  if (play && moves.length > shown.length) knock(moves.length % 2 ? 620 : 760);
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

const put = sitDown(five, (now) => {
  const { moves, mine, isMyTurn, outcome } = now;
  drawStones(moves);
  drawRow(winningRow(moves) ?? []);
  play = now;
  if (outcome === undefined) write(`你执${colors[mine]}，先连成五子的一方获胜`);
  else if (outcome === 2) write("棋盘下满了，旗鼓相当");
  else write(`执${colors[outcome]}，第 ${moves.length} 手连成五子`);
  return isMyTurn ? "轮到你了" : "对方思考中…";
});

/** The point nearest to a finger, if it is on the board. */
function pointAt({ clientX, clientY }: PointerEvent): number | undefined {
  const { left, top, width } = board.getBoundingClientRect();
  const [x, y] = [clientX - left, clientY - top].map((at) => Math.round(((at / width) * size - edge) / gap));
  const isOn = x !== undefined && y !== undefined && x >= 0 && y >= 0 && x < lines && y < lines;
  return isOn ? y * lines + x : undefined;
}

/** Two lines show under the finger where the stone will lie: it can still glide to another point. */
function aimAt(point: number | undefined) {
  const isFree = point !== undefined && play?.isMyTurn && !play.moves.includes(point);
  const [x, y] = placeOf(point ?? 0);
  aim.setAttribute("d", isFree ? `M${x} 6V${size - 6}M6 ${y}H${size - 6}` : "");
}

board.onpointerdown = (event) => {
  board.setPointerCapture(event.pointerId);
  aimAt(pointAt(event));
};
board.onpointermove = (event) => event.buttons && aimAt(pointAt(event));
board.onpointercancel = () => aimAt(undefined);
board.onpointerup = (event) => {
  aimAt(undefined);
  const point = pointAt(event);
  if (point !== undefined) put(point);
};
