import css from "./TabBar.module.css";

interface Props<Name extends string> {
  tabs: readonly { name: Name; title: string }[];
  at: Name;
  onSelect(name: Name): void;
}

/** Tabs in words, for the top of a page. They take the colour of the text around them. */
export const TabBar = <Name extends string>({ tabs, at, onSelect }: Props<Name>) => (
  <div className={css.tabs} role="tablist">
    {tabs.map(({ name, title }) => (
      <button
        key={name}
        type="button"
        role="tab"
        data-small
        className={css.tab}
        aria-selected={name === at}
        onClick={() => onSelect(name)}
      >
        {title}
      </button>
    ))}
  </div>
);
