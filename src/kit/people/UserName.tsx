import { IdLine } from "./IdLine";
import css from "./UserName.module.css";

/** The two lines beside a face in a plain list of people. */
export const UserName = ({ name, id }: { name: string; id: string | number }) => (
  <span className={css.lines}>
    <span className={css.name}>{name}</span>
    <span className={css.id}>
      <IdLine id={id} />
    </span>
  </span>
);
