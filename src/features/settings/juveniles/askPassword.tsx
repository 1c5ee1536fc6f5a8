/*
 * Shows a dialog that takes a code of digits and closes itself with the last one. Typed text is
 * cleaned, stored and drawn as stars, so no confirm button is needed.
 */
import { useState } from "react";
import { PinInput } from "../../../kit/controls/PinInput";
import { displayDialog } from "../../../kit/dialogs/overlay";
import css from "./juveniles.module.css";

/**
 * The length of this list is also the length of the code.
 */
const cells = [0, 1, 2, 3];

/** Asks for four digits. Resolves to undefined if the dialog was closed. */
export const askPassword = (title: string, isBarrierDismissible = true) =>
  displayDialog<string>({ isBarrierDismissible, builder: (close) => <Password title={title} done={close} /> });

function Password({ title, done }: { title: string; done(code: string): void }) {
  const [code, setCode] = useState("");
  const type = (text: string) => {
    // Drops what is not a digit, then cuts: "12a345" becomes "1234".
    const digits = text.replace(/\D/g, "").slice(0, cells.length);
    setCode(digits);
    if (digits.length === cells.length) done(digits);
  };
  return (
    <div className={css.password}>
      <h2>{title}</h2>
      <PinInput value={code} onChange={type} label={title} isAsked>
        <div className={css.cells}>
          {cells.map((cell) => (
            <span key={cell}>{cell < code.length && "*"}</span>
          ))}
        </div>
      </PinInput>
    </div>
  );
}
