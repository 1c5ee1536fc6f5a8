import { overlays } from "../../../toolkit/overlays";
import { sleep } from "../../../toolkit/timers";

const stays = 3800;
let isShown = false;

/** Celebrates a couple above all pages, also after the user has left the room. Ignores a second couple meanwhile. */
export const CpMatchResultor = {
  async show(data: unknown) {
    if (isShown) return;
    isShown = true;
    const life = new AbortController();
    try {
      const { CPMatchResult, readCouple } = await import("./CPMatchResult");
      overlays.show("float", <CPMatchResult couple={readCouple(data)} />, life.signal);
      await sleep(stays);
    } catch (error) {
      console.warn("A couple is not shown", error);
    } finally {
      life.abort();
      isShown = false;
    }
  },
};
