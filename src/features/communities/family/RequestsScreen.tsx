import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { keepTrue } from "../../../kit/loading/keepTrue";
import { Loaded } from "../../../kit/loading/Loaded";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { answer } from "../memberApi";
import { R } from "../R";
import { type Listed, loadPeople } from "./familyApi";
import css from "./RequestsScreen.module.css";

/** Who asks to join, and who was turned away. Only the service's own list tells what became of an answer. */
class RequestsModel {
  readonly people: Loaded<Listed[]>;
  readonly answer: Attempt<[uid: number, isWelcome: boolean]>;

  constructor(entry: Entry<{ groupId: number }>) {
    const { groupId } = entry.args;
    const load = async (signal: AbortSignal) => (await loadPeople(groupId, "verify,reject", signal)).people;
    this.people = new Loaded(entry.life, load);
    keepTrue(entry, this.people.reload);
    this.answer = new Attempt(async (uid, isWelcome) => {
      await answer({ groupId, uid }, isWelcome).finally(() => this.people.refresh()); // somebody else may have answered
      Toast.show(R.string("operation_success"));
    });
  }
}

export const open = (entry: Entry<{ groupId: number }>) => new RequestsModel(entry);

export const View = observer(function RequestsScreen({ model }: { model: RequestsModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("new_applications")} />}>
      <LoadedView of={model.people} empty={R.string("no_applications")} pulls>
        {(people) => people.map((who) => <Row key={who.uid} who={who} model={model} />)}
      </LoadedView>
    </OverflowScaffold>
  );
});

const Row = observer(function Row({ who, model }: { who: Listed; model: RequestsModel }) {
  const { uid, name, icon, standing } = who;
  const { run, busy } = model.answer;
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
