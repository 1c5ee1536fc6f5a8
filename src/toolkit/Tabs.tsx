import type { ReactNode, Ref } from "react";

interface Props<Name extends string> {
  tabs: readonly { name: Name; title?: string }[];
  at: Name;
  onTap(name: Name): void;
  className: string | undefined;
  tabClass?: string | undefined;
  /** Names the row for screen readers, where nothing around it does. */
  label?: string;
  ref?: Ref<HTMLDivElement>;
  /** Drawn beside the tabs. */
  children?: ReactNode;
}

/** A row of tabs with titles. The selected one tells what is shown below. */
export const Tabs = <Name extends string>({ tabs, at, onTap, className, tabClass, label, ref, children }: Props<Name>) => (
  <div ref={ref} className={className} role="tablist" aria-label={label}>
    {tabs.map(({ name, title }) => (
      <button
        key={name}
        type="button"
        role="tab"
        data-small
        className={tabClass}
        aria-selected={name === at}
        onClick={() => onTap(name)}
      >
        {title}
      </button>
    ))}
    {children}
  </div>
);
