import { stack } from "../../../../../toolkit/stack";
import { createDialogSlot } from "../../../page/createDialogSlot";
import type { ChoiceDialogArgs } from "../dialogs/ChoiceModel";
import type { MomentDialogKind } from "../dialogs/MomentDialog";
import type { NewsDialogArgs as Notice } from "../dialogs/NewsDialog";
import type { CountdownArgs } from "../dialogs/startDialogCountdown";
import type { WolfGame } from "../WolfGame";

/** Handles a phase's event. `told`: the whole event, as some of its fields stand beside `data`. */
export type PhaseHandler = (data: Record<string, unknown>, told: Record<string, unknown>) => void;

type Opened = ReturnType<typeof stack.open>;

/** Opens the game's dialogs, each in its phase and for its time. */
export class PhaseDialogs {
  /** Opens a dialog that has its own time or none: `open(name, end, dialog)`. */
  readonly open: ReturnType<typeof createDialogSlot>;

  constructor(
    readonly model: WolfGame,
    readonly life: AbortSignal,
  ) {
    this.open = createDialogSlot(model, life);
  }

  timeUntil(end: number): CountdownArgs {
    const { room, game } = this.model;
    return { end, socket: room.socket, isDay: game.phase.startsWith("daytime") };
  }

  /** Opens a dialog until the phase ends, or for `seconds` if the phase is over. Adds 3 s in which a choice can be sent. */
  show(name: string, seconds: number, dialog: (time: CountdownArgs) => Opened) {
    const { config, socket } = this.model.room;
    const { counter = 0 } = config ?? {};
    const end = counter > socket.timestamp ? counter : socket.timestamp + seconds;
    // with `counter`, so that the dialog opens again if a restart of the service prolongs the phase
    const moment = `${name} ${this.model.game.count} ${counter}`;
    this.open(moment, end + 3, () => dialog(this.timeUntil(end)));
  }

  tell(moment: MomentDialogKind) {
    this.show(moment, 1, (time) => stack.open("/wolf/moment", { moment, ...time }));
  }

  choose(name: string, seconds: number, choice: Omit<ChoiceDialogArgs, keyof CountdownArgs>) {
    this.show(name, seconds, (time) => stack.open("/wolf/choice", { ...choice, ...time }));
  }

  notice(name: string, seconds: number, notice: Omit<Notice, keyof CountdownArgs>) {
    this.show(name, seconds, (time) => stack.open("/wolf/news", { ...notice, ...time }));
  }
}
