import type { ReactNode } from "react";

/** `end` is shown beside the title. */
export const ProfileSection = ({ title, end, children }: { title: string; end?: ReactNode; children: ReactNode }) => (
  <section>
    <header>
      <h2>{title}</h2>
      {end}
    </header>
    {children}
  </section>
);
