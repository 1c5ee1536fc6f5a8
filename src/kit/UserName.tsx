import { R } from "../base/R";
import { NumText } from "./NumText";
import { Picture } from "./Picture";
import css from "./UserName.module.css";

/** The two lines beside a face in a plain list of people. */
export const UserName = ({ name, id }: { name: string; id: string | number }) => (
  <span className={css.lines}>
    <span className={css.name}>{name}</span>
    <span className={css.id}>
      <Picture src={R.imagePath("qr_id.svg")} width={16} alt="ID" />
      <NumText>{id}</NumText>
    </span>
  </span>
);
