import { observer } from "mobx-react-lite";
import { LoadedView } from "../../../kit/loading/LoadedView";
import type { Entry } from "../../../toolkit/PageStack";
import { Closed } from "../Closed";
import { closedText } from "../facts";
import type { Profile } from "../profileApi";
import type { Card } from "../register";
import { figuresOf } from "./figuresOf";
import { GameRecord } from "./GameRecord";
import { Head } from "./Head";
import { ImageFloatModel } from "./ImageFloatModel";
import css from "./ImageFloatScreen.module.css";
import { Strips } from "./Strips";

export const open = (entry: Entry<Card>) => new ImageFloatModel(entry);

export const View = observer(function ImageFloatScreen({ model }: { model: ImageFloatModel }) {
  return (
    <section className={css.card} data-own-height>
      <LoadedView of={model.profile}>{(profile) => <Content profile={profile} model={model} />}</LoadedView>
    </section>
  );
});

const Content = observer(function Content({ profile, model }: { profile: Profile; model: ImageFloatModel }) {
  if (profile.deleted > 0 && !model.isSelf) return <Closed text={closedText(profile.deleted)} />;
  const figures = figuresOf(model.room?.config?.game ?? "", model.record ?? {});
  return (
    <>
      <Head profile={profile} model={model} />
      {figures.length ? (
        <GameRecord figures={figures} isTold={!!model.record} />
      ) : (
        !model.isScript && <Strips profile={profile} model={model} />
      )}
      <Actions model={model} />
    </>
  );
});

const Actions = observer(function Actions({ model: { actions, follow } }: { model: ImageFloatModel }) {
  if (!actions.length) return null;
  return (
    <footer className={css.actions} aria-busy={follow.busy}>
      {actions.map(({ label, isFaint, isOpen, run }) => (
        <button key={label} type="button" data-faint={isFaint} disabled={isOpen} onClick={() => run()}>
          {label}
        </button>
      ))}
    </footer>
  );
});
