/*
 * Renders a bundled plain-text statement as an article. The first word of a line picks its tag and
 * style, and the caller's name replaces each %1.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../toolkit/PageStack";
import { BaseAppBar } from "../page/BaseAppBar";
import { OverflowScaffold } from "../page/OverflowScaffold";
import type { PrivacyStatement } from "./openPrivacyIntroduce";
import css from "./PrivacyIntroduceScreen.module.css";
import statement from "./statement.txt?raw";

export const open = ({ args }: Entry<PrivacyStatement>) => args;

/** Style of a paragraph, by the mark at its beginning. */
const kinds = { "#": "title", "##": "subtitle", "~": "choice", "*": "item", "@": "label", "!": "warning" } as const;

export const View = observer(function PrivacyIntroduceScreen({ model: { appName, title } }: { model: PrivacyStatement }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />}>
      <article className={css.statement} data-selectable>
        {statement
          .trim()
          .split("\n")
          .map((line, index) => {
            // "## Scope" gives the mark "##". A blank line gives "", which has no style.
            const [mark = ""] = line.split(" ", 1);
            // An own-property check, so a line that starts with a word like "constructor" stays a
            // plain paragraph.
            const kind = Object.hasOwn(kinds, mark) ? kinds[mark as keyof typeof kinds] : undefined;
            const Block = mark === "#" ? "h2" : mark === "##" || mark === "~" ? "h3" : "p";
            // The slice drops the mark and the space after it: "## Scope" becomes "Scope".
            return (
              <Block key={index} data-kind={kind}>
                {(kind ? line.slice(mark.length + 1) : line).replaceAll("%1", appName)}
              </Block>
            );
          })}
      </article>
    </OverflowScaffold>
  );
});
