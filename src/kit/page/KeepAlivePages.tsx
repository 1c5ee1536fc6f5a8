import { Activity, type ReactNode, useState } from "react";

interface Props<Name extends string | number> {
  /** The page in view. */
  at: Name;
  draw(name: Name): ReactNode;
}

/** Pages that take turns in one place. Whoever comes back to one finds it as he left it. */
export function KeepAlivePages<Name extends string | number>({ at, draw }: Props<Name>) {
  const [seen, setSeen] = useState([at]);
  if (!seen.includes(at)) setSeen([...seen, at]);
  return seen.map((name) => (
    <Activity key={name} mode={name === at ? "visible" : "hidden"}>
      {draw(name)}
    </Activity>
  ));
}
