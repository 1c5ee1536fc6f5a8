import { Tabs } from "../../toolkit/Tabs";
import css from "./TabBar.module.css";

interface Props<Name extends string> {
  tabs: readonly { name: Name; title: string }[];
  at: Name;
  onSelect(name: Name): void;
}

/** Tabs with titles for the top of a page, in the colour of the text around them. */
export const TabBar = <Name extends string>({ tabs, at, onSelect }: Props<Name>) => (
  <Tabs tabs={tabs} at={at} className={css.tabs} tabClass={css.tab} onTap={onSelect} />
);
