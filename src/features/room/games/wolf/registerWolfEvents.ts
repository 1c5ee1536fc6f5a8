import { reaction } from "mobx";
import type { WolfPhase } from "../../../../../wire/wolf";
import { toObject } from "../../../../base/read";
import { runAfter } from "../../../../toolkit/timers";
import { createTurnNotifier } from "../../page/createTurnNotifier";
import { registerGameEndNotice } from "../../page/registerGameEndNotice";
import { currentWolfChoices } from "./news/currentWolfChoices";
import { dayPhaseHandlers } from "./news/dayPhaseHandlers";
import { nightPhaseHandlers } from "./news/nightPhaseHandlers";
import { PhaseDialogs, type PhaseHandler } from "./news/PhaseDialogs";
import type { WolfGame } from "./WolfGame";

/** Opens the dialogs that each phase has for this user. A repeated event leaves open dialogs as they are. */
export function registerWolfEvents(model: WolfGame, life: AbortSignal) {
  const teller = new PhaseDialogs(model, life);
  registerGameEndNotice(model.room, life);
  const news: Partial<Record<WolfPhase, PhaseHandler>> = { ...nightPhaseHandlers(teller), ...dayPhaseHandlers(teller) };
  let isTold = false;
  const handleMessage = (told: Record<string, unknown>) => {
    isTold = true;
    news[model.game.phase]?.(toObject(told.data), told); // the stored phase decides, not the event's name
  };
  model.room.events.addListener("room.game.wolf", handleMessage, life);
  const hasTurn = () => model.hasTurn;
  createTurnNotifier(hasTurn, () => handleMessage({}), life); // opens the dialog of the user's turn, unless it is open already

  /** Shows the choices of a new phase after a second, if their event got lost with the connection. */
  const followPhase = () => {
    isTold = false;
    runAfter(1000, life, () => {
      const choices = currentWolfChoices(model);
      if (choices && !isTold) handleMessage(choices);
    });
  };
  reaction(() => `${model.aid} ${model.game.count} ${model.game.phase}`, followPhase, { signal: life });
}
