import { observer } from "mobx-react-lite";
import { Avatar } from "../../../kit/Avatar";
import { Button } from "../../../kit/Button";
import { TitleBadge } from "../../../kit/badges/TitleBadge";
import { VipBadge } from "../../../kit/badges/VipBadge";
import { LoadedView } from "../../../kit/LoadedView";
import { NumText } from "../../../kit/NumText";
import { Picture } from "../../../kit/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import type { Waiting } from "../roomApi";
import type { Queue } from "./displayWaitList";
import { R } from "./R";
import css from "./WaitList.module.css";
import { WaitListModel } from "./WaitListModel";

export const open = (entry: Entry<Queue>) => new WaitListModel(entry.args, entry);

export const View = observer(function WaitList({ model }: { model: WaitListModel }) {
  const { queue, people, quit } = model;
  return (
    <section className={css.list}>
      <h2>{R.string(queue.isBoss ? "room_boss_wait_list" : "room_wait_list")}</h2>
      <LoadedView of={people} empty={R.string("room_empty_waiting_mic_users")}>
        {(waiting) => <People waiting={waiting} model={model} />}
      </LoadedView>
      {model.isWaiting && (
        <Button kind="plain" busy={quit.busy} onTap={quit.run}>
          {R.string("room_cancel_wait_mic")}
        </Button>
      )}
    </section>
  );
});

const People = observer(function People({ waiting, model }: { waiting: Waiting[]; model: WaitListModel }) {
  const { queue, pickUp } = model;
  return (
    <ol>
      {waiting.map((who) => (
        <li key={who.uid}>
          <Avatar icon={who.icon} size={40} />
          <Person who={who} />
          <div className={css.end}>
            {queue.isAdmin && (
              <Button size="small" busy={pickUp.busy} onTap={() => pickUp.run(who.uid)}>
                {R.string("room_pick_up_mic")}
              </Button>
            )}
            <time>{who.since}</time>
          </div>
        </li>
      ))}
    </ol>
  );
});

const Person = ({ who: { name, age, sex, title, vip } }: { who: Waiting }) => (
  <div className={css.person}>
    <b>{name}</b>
    <span>
      {age > 0 && sex > 0 && (
        <i data-sex={sex}>
          <Picture src={R.imagePath(sex === 1 ? "boys.svg" : "girls.svg")} width={9} color="page" />
          <NumText>{age}</NumText>
        </i>
      )}
      <TitleBadge title={title} />
      <VipBadge level={vip} />
    </span>
  </div>
);
