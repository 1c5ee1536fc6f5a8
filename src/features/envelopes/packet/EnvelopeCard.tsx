import type { ReactNode } from "react";
import { Picture } from "../../../kit/pictures/Picture";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import { Seal } from "../parts/Seal";
import { R } from "../R";
import css from "./EnvelopeCard.module.css";

interface Props {
  /** The key by which the next page finds this card's flap and seal, to animate them. */
  flight: string;
  onClose(): void;
  children: ReactNode;
}

/** A closed red envelope. */
export const EnvelopeCard = ({ flight, onClose, children }: Props) => (
  <section className={css.card}>
    <span className={css.flap} {...sharedElementProps(`flap ${flight}`)}>
      <Picture src={R.imagePath("chat_package_dialog_bg.svg")} width={325} height={344} />
    </span>
    {children}
    <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={onClose}>
      <Picture src={R.imagePath("close.svg")} width={22} />
    </button>
  </section>
);

interface HeadProps {
  icon: string;
  flight: string;
  title: string;
  note: string;
  children: ReactNode;
}

/** The sender and the text on the flap. */
export const EnvelopeCardHeader = ({ icon, flight, title, note, children }: HeadProps) => (
  <div className={css.head}>
    <Seal icon={icon} size={64} flight={`seal ${flight}`} />
    <h1>{title}</h1>
    <p>{note}</p>
    {children}
  </div>
);
