import { Activity, type ReactNode, useState } from "react";

interface Props<Name extends string | number> {
  /** The page that is shown. */
  at: Name;
  draw(name: Name): ReactNode;
}

/** Pages that are shown in turn in one place. Each keeps its state while hidden. */
export function KeepAlivePages<Name extends string | number>({ at, draw }: Props<Name>) {
  const [seen, setSeen] = useState([at]);
  if (!seen.includes(at)) setSeen([...seen, at]);
  return seen.map((name) => (
    <Activity key={name} mode={name === at ? "visible" : "hidden"}>
      {draw(name)}
    </Activity>
  ));
}
