import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";
import order from "./sounds/order.wav";
import ring from "./sounds/ring.wav";
import underDesc from "./sounds/under_desc.wav";

const sounds = { order, ring, under_desc: underDesc };
let player: HTMLAudioElement | undefined;

// Loads the player during the first tap. Only then do phones let it play sound later without a tap.
globalThis.document?.addEventListener(
  "click",
  () => {
    if (player) return;
    player = new Audio();
    player.load();
  },
  { once: true, capture: true },
);

/** Plays short sounds, one at a time: a new one stops the last. */
export const AudioPlayHelper = {
  playAudio(sound: keyof typeof sounds): SafePromise {
    player ??= new Audio();
    player.src = sounds[sound];
    return player.play().catch(() => {}); // ignored, as a silent phone is no reason to bother the user
  },

  /** Rings like a phone until `life` ends. */
  ring(life: AbortSignal) {
    const play = () => AudioPlayHelper.playAudio("ring");
    play();
    runEvery(2500, life, play);
    life.addEventListener("abort", () => player?.pause(), { once: true });
  },
};
