/*
 * Draws the user's own tab: a card with the user's face, name and number, and below it a button
 * for each entry of the model. Taps go back to `MineModel`, which checks the login before it opens
 * anything. The card reads `Session` directly and is an observer of its own, so a login or logout
 * redraws it without the model taking part.
 */
import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { Session } from "../../base/session/Session";
import { uidToString } from "../../base/words/figures";
import { useAsyncAction } from "../../kit/loading/useAsyncAction";
import { NumText } from "../../kit/marks/NumText";
import { Avatar } from "../../kit/people/Avatar";
import { Picture } from "../../kit/pictures/Picture";
import { MineModel } from "./MineModel";
import css from "./MineScreen.module.css";
import type { MineItem } from "./mineItems";
import { R } from "./R";

/**
 * Forms a pair with `View`: the model made here is the one that the view receives.
 */
export const open = () => new MineModel();

export const View = observer(function MineScreen({ model }: { model: MineModel }) {
  return (
    <div className={css.tab} style={{ "--hills": `url("${R.imagePath("home/mine_ground.svg")}")` } as CSSProperties}>
      <UserCard onTap={model.openProfile} />
      <div className={css.items}>
        {model.items.map((item) => (
          <Item key={item.name} name={item.name} onTap={() => model.open(item)} />
        ))}
      </div>
    </div>
  );
});

/** A button that ignores taps while its action runs, so that a double tap opens only one sheet. */
function Item({ name, onTap }: { name: MineItem["name"]; onTap(): unknown }) {
  // `model.open` returns a promise that lasts as long as the entry's own `open`, so the button
  // stays busy until then. An entry that returns nothing frees it almost at once.
  const { run } = useAsyncAction();
  return (
    <button type="button" onClick={() => run(onTap)}>
      <Picture src={R.imagePath(`home/setting_${name}.png`)} width={44} />
      {R.string(name)}
    </button>
  );
}

const UserCard = observer(function UserCard({ onTap }: { onTap(): void }) {
  const { isLogined, icon, name, sign, uid } = Session;
  return (
    <section className={css.card}>
      <button type="button" className={css.face} aria-label={isLogined ? name : R.string("not_logged_in")} onClick={onTap}>
        {isLogined ? <Avatar icon={icon} size={76} /> : <Picture src={R.imagePath("home/ic_unlogin.svg")} width={76} />}
      </button>
      <h1>{isLogined ? name : R.string("not_logged_in")}</h1>
      {isLogined && sign && <p>{sign}</p>}
      {isLogined && (
        <div className={css.id}>
          <Picture src={R.imagePath("ic_id.svg")} width={16} />
          <NumText>{uidToString(uid)}</NumText>
        </div>
      )}
    </section>
  );
});
