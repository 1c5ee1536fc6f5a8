/*
 * Draws a person's card over a room. `open` makes the model, `QueryView` hands its profile to
 * `Content`, and that chooses between a notice for a closed account and the full card. The middle
 * of the card depends on the room's game: its figures if there are any, otherwise strips, which a
 * script game leaves out.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import type { Entry } from "../../../toolkit/PageStack";
import { ClosedProfile } from "../ClosedProfile";
import { accountClosureText } from "../facts";
import type { Profile } from "../profileApi";
import type { ProfileCardArgs } from "../register";
import { GameRecord } from "./GameRecord";
import { gameStatsOf } from "./gameStatsOf";
import css from "./ImageFloatScreen.module.css";
import { ProfileCardHeader } from "./ProfileCardHeader";
import { ProfileCardModel } from "./ProfileCardModel";
import { ProfileCardStrips } from "./ProfileCardStrips";

export const open = (entry: Entry<ProfileCardArgs>) => new ProfileCardModel(entry);

export const View = observer(function ImageFloatScreen({ model }: { model: ProfileCardModel }) {
  return (
    <section className={css.card} data-own-height>
      <QueryView of={model.profile}>{(profile) => <Content profile={profile} model={model} />}</QueryView>
    </section>
  );
});

const Content = observer(function Content({ profile, model }: { profile: Profile; model: ProfileCardModel }) {
  // Returns before the header and the actions, so others can do nothing with a closed account. Its
  // owner still sees the full card.
  if (profile.deleted > 0 && !model.isSelf) return <ClosedProfile text={accountClosureText(profile.deleted)} />;
  // The room is undefined once the user has left it, and the record until it is loaded. Empty
  // values stand in for both, and `isTold` tells `GameRecord` whether a record has arrived.
  const figures = gameStatsOf(model.room?.config?.game ?? "", model.record ?? {});
  return (
    <>
      <ProfileCardHeader profile={profile} model={model} />
      {figures.length ? (
        <GameRecord figures={figures} isTold={!!model.record} />
      ) : (
        !model.isScript && <ProfileCardStrips profile={profile} model={model} />
      )}
      <Actions model={model} />
    </>
  );
});

/**
 * `run` is called through an arrow function, so that it doesn't receive the click event as an
 * argument.
 */
const Actions = observer(function Actions({ model: { actions, follow } }: { model: ProfileCardModel }) {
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
