/*
 * Shows the synopsis of a script and a card for each role. The texts come from the `intro` query,
 * but who plays a role comes from the live script and the room's seats. `takeRole` only sends the
 * request, so a card changes from button to player once the script names a uid for that role.
 */
import { observer } from "mobx-react-lite";
import type { Query } from "../../../../../kit/loading/Query";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { useAsyncAction } from "../../../../../kit/loading/useAsyncAction";
import { Avatar } from "../../../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { JubenGame } from "../JubenGame";
import type { ScriptIntro } from "../jubenApi";
import { R } from "../R";
import css from "./IntroView.module.css";

/** The introduction of a script, and the roles that can be chosen. */
export const IntroView = ({ game, intro }: { game: JubenGame; intro: Query<ScriptIntro> }) => (
  <QueryView of={intro}>
    {({ intro, roles }) => (
      <div className={css.page}>
        <h2>{R.string("juben_synopsis")}</h2>
        <p className={css.intro}>{intro}</p>
        {roles.length > 0 && <h2>{R.string("juben_choose_role")}</h2>}
        {roles.map((role) => (
          <Role key={role.id} game={game} role={role} />
        ))}
      </div>
    )}
  </QueryView>
);

const Role = observer(function Role({ game, role }: { game: JubenGame; role: ScriptIntro["roles"][number] }) {
  const { room, script } = game;
  const tap = useAsyncAction();
  // A role that the script does not list counts as free, with uid 0.
  const uid = script?.roles.findLast(({ id }) => id === role.id)?.uid ?? 0;
  // Without the check for `uid > 0` a free role would match a seat whose uid is 0. If the player
  // of a taken role has no seat, the result is undefined: the card then shows an avatar without an
  // icon or name, and still no button.
  const player = room.positions.find((seat) => uid > 0 && seat.uid === uid);
  return (
    <article className={css.role} aria-label={role.name}>
      <h3>{role.name}</h3>
      <p>{role.intro}</p>
      {uid > 0 ? (
        <span className={css.player}>
          <Avatar icon={player?.icon} size={28} />
          {player?.name}
        </span>
      ) : (
        <button type="button" className={css.take} aria-busy={tap.busy} onClick={() => tap.run(() => game.takeRole(role.id))}>
          <Picture src={R.imagePath("role_add.svg")} width={18} />
          {R.string("juben_play_me")}
        </button>
      )}
      <span className={css.picture}>
        <CachedNetworkImage imageUrl={role.cover} width={98} height={142} />
      </span>
    </article>
  );
});
