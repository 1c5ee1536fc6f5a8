/*
 * Shows the truth of a script and lets the user rate the script above it. `open` returns the
 * model: a query that lives as long as the entry, and two functions for rating and closing. `View`
 * passes the loaded score and `rate` on to `Rating`, which decides whether a rating can still be
 * given and keeps the chosen stars until they are sent.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "../../../../../kit/controls/Button";
import { StarWidget } from "../../../../../kit/controls/StarWidget";
import { Toast } from "../../../../../kit/dialogs/Toast";
import { Query } from "../../../../../kit/loading/Query";
import { QueryView } from "../../../../../kit/loading/QueryView";
import { useAsyncAction } from "../../../../../kit/loading/useAsyncAction";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { viewport } from "../../../../../toolkit/PhoneFrame";
import { Paragraphs } from "../content/Paragraphs";
import { jubenApi, loadTruth } from "../jubenApi";
import { R } from "../R";
import css from "./TruthSheet.module.css";

export function open(entry: Entry<{ jid: number }>) {
  const { jid } = entry.args;
  entry.ground = "night";
  return {
    truth: new Query(entry.life, (signal) => loadTruth(jid, signal)),
    /** Each star counts two points. */
    rate: (stars: number) => jubenApi.grade(jid, stars * 2),
    close: () => entry.leave(),
  };
}

/**
 * The model is typed by what `open` returns, so a change there reaches this view through the
 * types.
 */
export const View = observer(function TruthSheet({ model: { truth, rate, close } }: { model: ReturnType<typeof open> }) {
  return (
    <section className={css.sheet} data-own-height style={{ height: viewport.height }}>
      <header className={css.head}>
        <button type="button" onClick={close}>
          <Picture src={R.imagePath("back.svg")} alt={R.string("base_go_back")} />
          <h2>{R.string("juben_truth")}</h2>
        </button>
      </header>
      <div className={css.list}>
        <QueryView of={truth}>
          {({ score, text }) => (
            <>
              <Rating score={score} send={rate} />
              <article className={css.text}>
                <Paragraphs text={text} />
              </article>
            </>
          )}
        </QueryView>
      </div>
    </section>
  );
});

/** The user's rating of the script. It can be given only once. */
function Rating({ score, send }: { score: number; send(stars: number): Promise<unknown> }) {
  // A score from 1 to 10 is a rating that was already given. Any other number, such as 0, leaves
  // the stars and the button open.
  const isRated = score >= 1 && score <= 10;
  const [stars, setStars] = useState(0);
  const attempt = useAsyncAction();
  // Nothing is sent without a star: 0 gives only a notice. With 4 stars, `send` gets 4 and the
  // model sends 8 points.
  const rate = () => {
    if (isRated) return;
    if (!stars) return Toast.show(R.string("juben_no_score"));
    return send(stars);
  };
  const label = R.string("juben_rate");
  // Points become whole stars again by halving and rounding down, so 8 shows 4 stars and 7 shows
  // 3. Once there is a rating, the stars get no `onTap` at all.
  return (
    <div className={css.rating}>
      <h3>{label}</h3>
      <StarWidget
        label={label}
        value={Math.floor(score / 2)}
        size={26}
        gap={10}
        {...(!isRated && { onTap: (star: number) => setStars(star) })}
      />
      <Button disabled={isRated} onTap={() => attempt.run(rate)}>
        {R.string("juben_rate_send")}
      </Button>
    </div>
  );
}
