import css from "./SeatName.module.css";

interface Props {
  /** The seat's position, counted from 0. */
  position: number;
  name: string;
}

/** A player's number, by which the others speak of him, and his name. */
export const SeatName = ({ position, name }: Props) => (
  <span className={css.name}>
    <i>{position + 1}</i>
    <span>{name}</span>
  </span>
);
