import type { PlayerIndex } from "../../areas/duel/Rules";
import { element } from "./element";

declare const Bridge: { postMessage(text: string): void };

/** Sends a message to the app around this page. */
export const tellApp = (message: object) => Bridge.postMessage(JSON.stringify(message));

const { uid, players } = window.__config;
export const ownIndex = (players[0]?.uid === uid ? 0 : 1) as PlayerIndex;

/** The two players, the user at the left. A tap on his own picture switches the microphone. */
export const faces = [ownIndex, (1 - ownIndex) as PlayerIndex].map((side) => {
  const player = players[side];
  const picture = element("img", "picture");
  picture.src = player?.icon ?? "";
  picture.alt = "";
  const crown = element("img", "crown");
  crown.src = "crown.webp";
  crown.alt = "";
  const face = element(
    side === ownIndex ? "button" : "div",
    "face",
    element("span", "time"),
    picture,
    element("span", "mic"),
    crown,
  );
  if (side === ownIndex) {
    face.ariaLabel = "麦克风";
    face.onclick = () => tellApp({ action: "profile", data: { uid: player?.uid } });
  }
  const extra = element("b", "extra");
  return {
    side,
    uid: player?.uid,
    face,
    extra,
    whole: element("div", "player", face, element("span", "name", player?.name ?? ""), extra),
  };
});

Object.assign(window, {
  enableMic(who: number, isOn: boolean) {
    const face = faces.find(({ uid }) => uid === who)?.face;
    if (!face) return;
    face.dataset.mic = isOn ? "on" : "off";
    if (face instanceof HTMLButtonElement) face.ariaPressed = `${isOn}`;
  },
});

/** Writes a text below a player's name. */
export function writeBelowPlayer(side: PlayerIndex, text: string) {
  for (const face of faces) if (face.side === side) face.extra.textContent = text;
}
