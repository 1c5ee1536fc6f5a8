/*
 * Lists the people who asked to join a family and lets the user accept or refuse them. The model
 * loads the people and sends the answers; QueryView shows the loading state and the notice for an
 * empty list. A row never marks itself as answered: its look follows the standing in the list, so
 * it changes when the model delivers new data.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getManager } from "../../../base/managers";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { VirtualList } from "../../../toolkit/VirtualList";
import { R } from "../R";
import { FamilyApplicantsModel } from "./FamilyApplicantsModel";
import type { ListedMember } from "./familyApi";
import css from "./RequestsScreen.module.css";

export const open = (entry: Entry<{ groupId: number }>) => new FamilyApplicantsModel(entry);

/**
 * Rows are told apart by uid, so a person may appear in the list just once.
 */
const keyOf = ({ uid }: ListedMember) => uid;

export const View = observer(function RequestsScreen({ model }: { model: FamilyApplicantsModel }) {
  // Made once and kept in state, so that the list gets the same function on every render.
  const [draw] = useState(() => (who: ListedMember) => <Row who={who} model={model} />);
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("new_applications")} />}>
      <QueryView of={model.people} empty={R.string("no_applications")} pulls>
        {(people) => <VirtualList rows={people} keyOf={keyOf} draw={draw} />}
      </QueryView>
    </OverflowScaffold>
  );
});

const Row = observer(function Row({ who, model }: { who: ListedMember; model: FamilyApplicantsModel }) {
  const { uid, name, icon, standing } = who;
  // All rows share this one attempt, so while one answer is under way the buttons of every
  // applicant are disabled. run is used apart from its object and must not depend on this.
  const { run, busy } = model.answer;
  // A standing of "verify" gets the two answer buttons and "reject" the note of refusal. With
  // another standing the end of the row stays empty. Both buttons call run with the same uid and
  // differ in the flag, false to refuse and true to accept.
  return (
    <PersonRow
      who={{ uid, name, icon }}
      line={<NumText>{uid}</NumText>}
      end={
        standing === "verify" ? (
          <span className={css.answers}>
            <button type="button" aria-label={R.string("refuse")} disabled={busy} onClick={() => run(uid, false)}>
              <span>
                <Picture src={R.imagePath("fleet_refuse.png")} />
              </span>
            </button>
            <button type="button" aria-label={R.string("agree")} disabled={busy} onClick={() => run(uid, true)}>
              <span>
                <Picture src={R.imagePath("fleet_agree.png")} />
              </span>
            </button>
          </span>
        ) : (
          standing === "reject" && <span className={css.refused}>{R.string("refused")}</span>
        )
      }
      onTap={() => getManager("personaldata").openImageScreen(uid)}
    />
  );
});
