/*
 * Shows the questions of the vote with their options as toggle buttons. Taps change only the picks
 * in the `VoteModel`, which also stores them, so a reopened step shows them pressed again. The
 * wide button sends them, through `actionFor`.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../../../kit/loading/QueryView";
import type { VoteModel } from "../contents";
import { R } from "../R";
import { StepHead } from "./StepHead";
import { VoteQuestion } from "./VoteQuestion";
import css from "./VoteView.module.css";

export const VoteView = observer(function VoteView({ model }: { model: VoteModel }) {
  return (
    <QueryView of={model.questions}>
      {(questions) => (
        <>
          <StepHead picture="ic_vote.svg" title={R.string("juben_vote_step")}>
            {R.string("juben_vote_help")}
          </StepHead>
          {questions.map(({ qid, text, options }) => (
            <VoteQuestion key={qid} text={text}>
              {options.map((option) => (
                <li key={option.id}>
                  <Option model={model} qid={qid} option={option} />
                </li>
              ))}
            </VoteQuestion>
          ))}
        </>
      )}
    </QueryView>
  );
});

interface Props {
  model: VoteModel;
  qid: number;
  option: { id: number; text: string };
}

/**
 * Several options of one question can be pressed at once, and a second tap releases an option.
 * Each button observes the picks of its own question, so a tap leaves the buttons of other
 * questions untouched.
 */
const Option = observer(function Option({ model, qid, option: { id, text } }: Props) {
  return (
    <button type="button" className={css.option} aria-pressed={model.isPicked(qid, id)} onClick={() => model.pick(qid, id)}>
      {text}
    </button>
  );
});
