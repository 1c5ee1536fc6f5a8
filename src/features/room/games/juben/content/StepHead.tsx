/*
 * Draws the heading of a step: picture, title and an explanation with emphasised parts.
 */
import { Picture } from "../../../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./StepHead.module.css";

interface Props {
  picture: Parameters<typeof R.imagePath>[0];
  title: string;
  /** Explains the step. Text between 【】 is emphasised. */
  children: string;
}

/**
 * Splitting at both brackets puts the emphasised parts at odd places: `a【b】c` gives a, b, c, and
 * `【b】c` gives an empty part first, so b stays at 1. The brackets must come in pairs.
 */
export const StepHead = ({ picture, title, children }: Props) => (
  <header className={css.head}>
    <div className={css.title}>
      <Picture src={R.imagePath(picture)} />
      <h2>{title}</h2>
      <span>{R.string("juben_step_help")}</span>
    </div>
    <p>{children.split(/[【】]/).map((part, at) => (at % 2 ? <em key={at}>{part}</em> : part))}</p>
  </header>
);
