/*
 * Draws a form's page from a FormModel and passes what the user does back to it. `open` builds the
 * model from the stack's entry, and `View` observes it. Typed text passes through `useTextField`,
 * which cuts it to the maximum length before `change` stores it. The bar's button and the Enter
 * key take separate ways to a save, `save` and `send`, and a failure returns as `reason`.
 */
import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { countCharacters } from "../../../wire/truncateText";
import { R } from "../../base/R";
import { isComposing } from "../../toolkit/isComposing";
import type { Entry } from "../../toolkit/PageStack";
import { BaseAppBar } from "../page/BaseAppBar";
import { OverflowScaffold } from "../page/OverflowScaffold";
import { FormModel } from "./FormModel";
import css from "./FormScreen.module.css";
import type { FormConfig } from "./openFormScreen";
import { useTextField } from "./useTextField";

export const open = (entry: Entry<Partial<FormConfig>, string>) => new FormModel(entry);

/** Puts the cursor at the end, where most edits go on. */
const toEnd = (field: HTMLInputElement | HTMLTextAreaElement | null) =>
  field?.setSelectionRange(field.value.length, field.value.length);

export const View = observer(function FormScreen({ model }: { model: FormModel }) {
  // The methods can be taken off the model because it binds them to itself (`autoBind`).
  const { config, text, reason, isSaving, canSave, change, save, send } = model;
  const typed = useTextField(text, change, config.maxLength);
  const Field = config.type === "input" ? "input" : "textarea";
  const onKeyDown = (event: KeyboardEvent) => {
    // Shift+Enter still breaks the line in a textarea, and an Enter that belongs to an unfinished
    // composition must not send the text.
    if (event.key !== "Enter" || event.shiftKey || isComposing(event.nativeEvent)) return;
    // Without this, Enter would also add a line break to a textarea.
    event.preventDefault();
    send();
  };
  const bar = <BaseAppBar title={config.title} actionTitle={R.string("base_submmit")} onPressed={canSave ? save : undefined} />;
  return (
    <OverflowScaffold appBar={bar}>
      <div className={css.body}>
        <p className={css.reason} role="alert">
          {reason}
        </p>
        <Field
          ref={toEnd}
          autoFocus
          className={css.field}
          {...typed}
          readOnly={isSaving}
          aria-label={config.title}
          placeholder={config.placeholder}
          inputMode={config.keyboardType}
          enterKeyHint="send"
          onKeyDown={onKeyDown}
        />
        <div className={css.below}>
          <span>{config.tip}</span>
          {config.maxLength && (
            <span className={css.count}>
              {countCharacters(text)}/{config.maxLength}
            </span>
          )}
        </div>
      </div>
    </OverflowScaffold>
  );
});
