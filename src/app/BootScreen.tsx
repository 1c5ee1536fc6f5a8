/*
 * Shows a header and a bar of four tabs. A click changes `tab` in the model, and the observing
 * view then renders the new title and icons.
 */
import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import { Picture } from "../kit/Picture";
import css from "./BootScreen.module.css";
import { R } from "./R";

/**
 * In the order of the bar. Each name is also part of a text key and of two picture names, such as
 * `tab_home`, `home.svg` and `home_on.svg`, so a new tab needs all three.
 */
const tabs = ["home", "message", "discovery", "mine"] as const;

class BootModel {
  tab: (typeof tabs)[number] = "home";

  constructor() {
    // `autoBind` keeps `this` intact when a method is passed on as a callback.
    makeAutoObservable(this, {}, { autoBind: true });
  }

  select(tab: (typeof tabs)[number]) {
    this.tab = tab;
  }
}

export const open = () => new BootModel();

export const View = observer(function BootScreen({ model }: { model: BootModel }) {
  return (
    <main className={css.page}>
      <header className={css.header}>{R.string(`tab_${model.tab}`)}</header>
      <div className={css.bar} role="tablist">
        {tabs.map((tab) => {
          const selected = tab === model.tab;
          // The button has no text of its own, so the `alt` of its picture names it for screen
          // readers.
          return (
            <button key={tab} type="button" role="tab" aria-selected={selected} onClick={() => model.select(tab)}>
              <Picture src={R.imagePath(selected ? `${tab}_on.svg` : `${tab}.svg`)} width={26} alt={R.string(`tab_${tab}`)} />
            </button>
          );
        })}
      </div>
    </main>
  );
});
