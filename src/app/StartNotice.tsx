/*
 * Draws a picture, a title, a text and one button into a new element at the end of the body,
 * through a React root of its own.
 */
import { createRoot } from "react-dom/client";
import { Picture } from "../kit/pictures/Picture";
import css from "./StartNotice.module.css";

interface Notice {
  picture: string;
  title: string;
  text: string;
  button: string;
  onTap(): void;
}

/** A full-page notice in place of the app, with one button. */
export const StartNotice = {
  show({ picture, title, text, button, onTap }: Notice) {
    // The root is not kept and each call appends another element, so onTap has to lead away from
    // the page, as a reload does.
    createRoot(document.body.appendChild(document.createElement("div"))).render(
      <main className={css.page}>
        <Picture src={picture} width={120} />
        <h1>{title}</h1>
        <p>{text}</p>
        <button type="button" onClick={onTap}>
          {button}
        </button>
      </main>,
    );
  },
};
