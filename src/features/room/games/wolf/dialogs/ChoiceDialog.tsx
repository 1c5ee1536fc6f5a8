import { observer } from "mobx-react-lite";
import type { Entry } from "../../../../../toolkit/PageStack";
import { Answers } from "./Answers";
import { type Choice, ChoiceModel } from "./ChoiceModel";
import { Face, People } from "./Face";
import { Note, Village } from "./Village";

export const open = (entry: Entry<Choice>) => new ChoiceModel(entry);

export const View = observer(function ChoiceDialog({ model }: { model: ChoiceModel }) {
  const { args, chosen, confirm, whole, choose, giveUp } = model;
  const { title, stamp, note, users, waits } = args;
  return (
    <Village
      title={title}
      time={args}
      whole={whole}
      foot={<Answers sure={confirm.run} busy={confirm.busy} giveUp={waits ? undefined : giveUp} />}
    >
      <People>
        {users.map((user) => (
          <button key={user.uid} type="button" aria-pressed={user === chosen} onClick={() => choose(user)}>
            <Face
              person={user}
              size={users.length > 8 ? 60 : 72}
              isChosen={user === chosen}
              stamp={user === chosen ? stamp : undefined}
            />
          </button>
        ))}
      </People>
      {note && <Note>{note}</Note>}
    </Village>
  );
});
