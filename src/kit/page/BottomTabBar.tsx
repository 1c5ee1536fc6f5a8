import type { ReactNode } from "react";
import { Picture } from "../pictures/Picture";
import css from "./BottomTabBar.module.css";

interface HomeTabItem<Name extends string = string> {
  name: Name;
  label: string;
  icon: string;
  selectedIcon: string;
  /** Shown at the upper corner of the icon. */
  badge?: ReactNode;
  /** Whether the tab is not available yet. It is then invisible, but keeps its place. */
  isAwaited?: boolean;
}

interface Props<Name extends string> {
  items: readonly HomeTabItem<Name>[];
  at: Name;
  /** Also called for a tap on the tab that is shown. */
  onTap(name: Name): void;
}

export const BottomTabBar = <Name extends string>({ items, at, onTap }: Props<Name>) => (
  <div className={css.bar} role="tablist">
    {items.map(({ name, label, icon, selectedIcon, badge, isAwaited }) => (
      <button
        key={name}
        type="button"
        role="tab"
        aria-selected={name === at}
        data-awaited={isAwaited}
        onClick={() => onTap(name)}
      >
        <span className={css.icon}>
          <Picture src={name === at ? selectedIcon : icon} width={25} color={name === at ? "chosen" : "other"} alt={label} />
          {badge}
        </span>
      </button>
    ))}
  </div>
);
