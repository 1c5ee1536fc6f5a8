import { observer } from "mobx-react-lite";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { Wanted } from "../register";
import { CertificateModel } from "./CertificateModel";
import { Form } from "./Form";
import { Review } from "./Review";

export const open = (entry: Entry<Wanted>) => new CertificateModel(entry);

/** Where somebody applies for a skill, mends what was turned down, or waits. */
export const View = observer(function CertificateScreen({ model }: { model: CertificateModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("certificate", model.entry.args.item.name)} />}>
      <LoadedView of={model.loaded}>
        {({ form, demo }) => (form ? <Form form={form} demo={demo} model={model} /> : <Review />)}
      </LoadedView>
    </OverflowScaffold>
  );
});
