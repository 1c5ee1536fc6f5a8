/*
 * Lets the user pick one player from a grid and confirm the choice. ChoiceModel holds the choice,
 * sends it and runs the countdown; View draws its state and passes taps back to it.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../../../../toolkit/PageStack";
import { type ChoiceDialogArgs, ChoiceModel } from "./ChoiceModel";
import { DialogButtons } from "./DialogButtons";
import { PlayerFace, PlayerGrid } from "./PlayerFace";
import { DialogNote, TimedDialogPage } from "./TimedDialogPage";

export const open = (entry: Entry<ChoiceDialogArgs>) => new ChoiceModel(entry);

export const View = observer(function ChoiceDialog({ model }: { model: ChoiceModel }) {
  // The methods can be taken off the model because it binds them. Comparing user with chosen by
  // identity works because chosen is stored by reference and not as a deep observable copy.
  const { args, chosen, confirm, whole, choose, giveUp } = model;
  // With waits set there is no button to give up, so the dialog ends by confirming or when the
  // time runs out.
  const { title, stamp, note, users, waits } = args;
  return (
    <TimedDialogPage
      title={title}
      time={args}
      whole={whole}
      foot={<DialogButtons sure={confirm.run} busy={confirm.busy} giveUp={waits ? undefined : giveUp} />}
    >
      <PlayerGrid>
        {users.map((user) => (
          <button key={user.uid} type="button" aria-pressed={user === chosen} onClick={() => choose(user)}>
            <PlayerFace
              person={user}
              size={users.length > 8 ? 60 : 72}
              isChosen={user === chosen}
              stamp={user === chosen ? stamp : undefined}
            />
          </button>
        ))}
      </PlayerGrid>
      {note && <DialogNote>{note}</DialogNote>}
    </TimedDialogPage>
  );
});
