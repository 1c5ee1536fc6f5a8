import { reaction } from "mobx";
import type { WolfPhase } from "../../../../../wire/wolf";
import { toMap } from "../../../../base/read";
import { after } from "../../../../toolkit/timers";
import { callOn } from "../../page/callOn";
import { tellEnd } from "../../page/tellEnd";
import { choicesNow } from "./news/choicesNow";
import { dayNews } from "./news/dayNews";
import { nightNews } from "./news/nightNews";
import { type News, Teller } from "./news/Teller";
import type { WolfGame } from "./WolfGame";

/** Shows what a phase brings for this user. Told again, after a lost line, what stands there stays. */
export function announceWolf(model: WolfGame, life: AbortSignal) {
  const teller = new Teller(model, life);
  tellEnd(model.room, life);
  const news: Partial<Record<WolfPhase, News>> = { ...nightNews(teller), ...dayNews(teller) };
  let isTold = false;
  const hear = (told: Record<string, unknown>) => {
    isTold = true;
    news[model.game.phase]?.(toMap(told.data), told); // the stored phase decides, not the name of what was told
  };
  model.room.events.addListener("room.game.wolf", hear, life);
  const isTurn = () => model.speaker >= 0 && model.speaker === model.ownSeat?.position;
  callOn(isTurn, () => hear({}), life); // told again, nothing is shown twice

  /** What a phase asks of a player comes right behind the room's state, or got lost with his line. */
  const followPhase = () => {
    isTold = false;
    after(1000, life, () => {
      const choices = choicesNow(model);
      if (choices && !isTold) hear(choices);
    });
  };
  reaction(() => `${model.aid} ${model.game.count} ${model.game.phase}`, followPhase, { signal: life });
}
