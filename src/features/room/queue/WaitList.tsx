import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { Button } from "../../../kit/controls/Button";
import { QueryView } from "../../../kit/loading/QueryView";
import { PersonBadges } from "../../../kit/people/PersonBadges";
import { PersonRow } from "../../../kit/people/PersonRow";
import type { Entry } from "../../../toolkit/PageStack";
import { useTapGuard } from "../../../toolkit/useTapGuard";
import type { QueuedPerson } from "../roomApi";
import type { WaitListArgs } from "./displayWaitList";
import { R } from "./R";
import css from "./WaitList.module.css";
import { WaitListModel } from "./WaitListModel";

export const open = (entry: Entry<WaitListArgs>) => new WaitListModel(entry.args, entry);

export const View = observer(function WaitList({ model }: { model: WaitListModel }) {
  const { queue, people, quit } = model;
  return (
    <section className={css.list}>
      <h2>{R.string(queue.isBoss ? "room_boss_wait_list" : "room_wait_list")}</h2>
      <QueryView of={people} empty={R.string("room_empty_waiting_mic_users")}>
        {(waiting) => <People waiting={waiting} model={model} />}
      </QueryView>
      {model.isWaiting && (
        <Button kind="plain" busy={quit.busy} onTap={quit.run}>
          {R.string("room_cancel_wait_mic")}
        </Button>
      )}
    </section>
  );
});

const People = observer(function People({ waiting, model }: { waiting: QueuedPerson[]; model: WaitListModel }) {
  const { queue, pickUp } = model;
  const list = useRef<HTMLOListElement>(null);
  useTapGuard(list, waiting, ({ uid }) => uid);
  return (
    <ol ref={list}>
      {waiting.map((who) => (
        <li key={who.uid}>
          <PersonRow
            who={who}
            size={40}
            line={<PersonBadges of={who} />}
            end={
              <div className={css.end}>
                {queue.isAdmin && (
                  <Button size="small" busy={pickUp.busy} onTap={() => pickUp.run(who.uid)}>
                    {R.string("room_pick_up_mic")}
                  </Button>
                )}
                <time>{who.since}</time>
              </div>
            }
          />
        </li>
      ))}
    </ol>
  );
});
