import { Picture } from "../../kit/pictures/Picture";
import css from "./Privileges.module.css";

interface Props {
  heading: string;
  of: readonly { icon: string; name: string; text: string }[];
  /** Shown as separate cards, because there are few. */
  areCards?: boolean;
}

/** The privileges of a noble title or of a VIP level. */
export const Privileges = ({ heading, of, areCards = false }: Props) => (
  <section className={css.privileges} data-cards={areCards}>
    <h3>{heading}</h3>
    <ul>
      {of.map(({ icon, name, text }) => (
        <li key={icon}>
          <Picture src={icon} width={44} />
          <b>{name}</b>
          <small>{text}</small>
        </li>
      ))}
    </ul>
  </section>
);
