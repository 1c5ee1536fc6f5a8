import { aimPositionAt, darts, dartsEach, dartsScoreOf, type Throw } from "../../../areas/duel/darts";
import { writeBelowPlayer } from "../faces";
import { playKnock } from "../playKnock";
import { board, type DuelPageState, startBoard, writeNote } from "../table";

const size = 358;
const middle = size / 2;
const radius = 150;
const at = (part: number) => middle + part * radius;

const bands = ["#fff3e0", "#ff5c86", "#fff3e0", "#ff5c86", "#fff3e0"].map(
  (color, index) => `<circle cx="${middle}" cy="${middle}" r="${radius * (1 - index * 0.2)}" fill="${color}"/>`,
);
const rings = Array.from(
  { length: 9 },
  (_, index) => `<circle cx="${middle}" cy="${middle}" r="${radius * 0.1 * (index + 1)}"/>`,
);
const numbers = [1, 3, 5, 7, 9].map(
  (score) => `<text x="${middle}" y="${at(-(10.5 - score) / 10) + 4}" class="${score % 4 === 3 ? "onRed" : ""}">${score}</text>`,
);

board.innerHTML = `<svg viewBox="0 0 ${size} ${size}" aria-hidden="true">
  <circle cx="${middle}" cy="${middle}" r="${radius + 20}" fill="#231c42"/><circle cx="${middle}" cy="${middle}" r="${radius + 20}" class="rim"/>
  ${bands.join("")}<g class="rings">${rings.join("")}</g><circle cx="${middle}" cy="${middle}" r="${radius * 0.1}" fill="#ffb43c"/>
  <g class="numbers">${numbers.join("")}</g>
  <g class="darts"></g>
  <path class="line" data-way="x" d="M0 6V${size - 6}"/><path class="line" data-way="y" d="M6 0H${size - 6}"/>
</svg><button class="hand" aria-label="停住准线"></button>`;

const stuck = board.querySelector(".darts") as SVGElement;
const lines = [...board.querySelectorAll<SVGElement>(".line")];
/** The button that throws a dart, for keyboards and screen readers. Touches count anywhere on the page. */
const hand = board.querySelector("button");

/** A dart as its thrower sees it: the point sticks in the target, the feathers face him. */
function dart({ x, y, score }: Throw, side: number) {
  const made = document.createElementNS("http://www.w3.org/2000/svg", "g");
  made.setAttribute("transform", `translate(${at(x).toFixed(1)} ${at(y).toFixed(1)}) scale(1.2)`);
  made.innerHTML = `<g class="dart" data-side="${side}"><ellipse cx="7" cy="9" rx="9" ry="3" class="shade"/><path class="steel" d="M0 0 10 12"/><path class="shaft" d="M9 11 20 24"/><path class="wing" d="m18 19 10 4 4 11-8-1-8-9z"/><path class="fold" d="m18 21 14 13"/></g><text class="score" y="-12">${score ? `+${score}` : "脱靶"}</text>`;
  return made;
}

let play: DuelPageState<Throw> | undefined;
/** When the first line began to swing, when the player stopped it, and when he stopped the second one and so threw the dart. */
let begun = 0;
let stopped = 0;
let thrown = 0;

const roundOf = () => Math.floor((play?.moves.length ?? 0) / 2);

function drawDarts(moves: readonly Throw[]) {
  const known = stuck.children.length;
  if (moves.length < known) stuck.replaceChildren();
  const next = moves.slice(stuck.children.length);
  stuck.append(...next.map((one, index) => dart(one, (moves.length - next.length + index) % 2)));
  if (play && next.length) setTimeout(playKnock, 170, 300);
}

/** The last position of the line that swings. */
let before = 0;

/**
 * Moves the two lines, one after the other, while it is the user's turn. With a keyboard he hears when one crosses the middle.
 */
function swing(now: number) {
  if (!play?.isMyTurn) {
    begun = 0;
    for (const line of lines) line.dataset.on = "";
    return;
  }
  const [across, down] = lines as [SVGElement, SVGElement];
  const x = aimPositionAt((stopped || now) - begun, roundOf());
  across.dataset.on = stopped ? "still" : "swings";
  across.style.transform = `translateX(${at(x)}px)`;
  down.dataset.on = thrown ? "still" : stopped ? "swings" : "";
  const y = stopped ? aimPositionAt((thrown || now) - stopped, roundOf()) : 0;
  if (stopped) down.style.transform = `translateY(${at(y)}px)`;
  const swinging = stopped ? y : x;
  if (swinging * before < 0 && document.activeElement === hand) playKnock(stopped ? 1100 : 800);
  before = swinging;
  requestAnimationFrame(swing);
}

const wish = startBoard({
  rules: darts,
  inWords: ({ score }) => (score ? `${score} 环` : "脱靶"),
  draw(now) {
    const { moves, mine, isMyTurn, outcome } = now;
    const wasMyTurn = play?.isMyTurn;
    drawDarts(moves);
    play = now;
    const totals = [dartsScoreOf(moves, 0), dartsScoreOf(moves, 1)] as const;
    for (const side of [0, 1] as const) writeBelowPlayer(side, `${totals[side]}`);
    if (isMyTurn && !wasMyTurn) {
      stopped = thrown = 0;
      begun = performance.now();
      requestAnimationFrame(swing);
    }
    const round = roundOf() + 1;
    if (outcome !== undefined) writeNote(`${totals[mine]} 比 ${totals[1 - mine]}`);
    else if (round > dartsEach) writeNote("平分加赛，一镖定胜负");
    else writeNote(`第 ${round} 镖，共 ${dartsEach} 镖`);
    if (!isMyTurn) return "对方瞄准中...";
    return moves.length < 2 ? "点一下停住竖线，再点停住横线" : "轮到你了";
  },
});

function stop(time: number) {
  if (!play?.isMyTurn || !begun || thrown) return;
  if (!stopped) stopped = Math.max(time, begun);
  else if (time - stopped > 80) {
    thrown = time; // only after 80 ms, so that a double tap counts as one tap
    wish({ x: stopped - begun, y: thrown - stopped });
  }
}

document.body.onpointerdown = ({ target, timeStamp }) => (target as Element).closest(".players") || stop(timeStamp);
if (hand) hand.onclick = ({ timeStamp }) => stop(timeStamp);
