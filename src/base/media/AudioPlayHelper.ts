import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";
import order from "./sounds/order.wav";
import ring from "./sounds/ring.wav";
import underDesc from "./sounds/under_desc.wav";

const sounds = { order, ring, under_desc: underDesc };
let player: HTMLAudioElement | undefined;

// phones let a page play by itself only what a touch has loaded once
globalThis.document?.addEventListener(
  "click",
  () => {
    if (player) return;
    player = new Audio();
    player.load();
  },
  { once: true, capture: true },
);

/** Short sounds, one at a time: a new one ends the last. */
export const AudioPlayHelper = {
  playAudio(sound: keyof typeof sounds): SafePromise {
    player ??= new Audio();
    player.src = sounds[sound];
    return player.play().catch(() => {}); // a phone that keeps silent is no reason to bother its user
  },

  /** A phone that calls, until `life` ends. */
  ring(life: AbortSignal) {
    const play = () => AudioPlayHelper.playAudio("ring");
    play();
    runEvery(2500, life, play);
    life.addEventListener("abort", () => player?.pause(), { once: true });
  },
};
