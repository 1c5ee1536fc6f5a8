/*
 * Connects the certificate page to the page stack: `open` builds the model for an entry, and
 * `View` draws it. The view waits for the model's query and then shows either the form or the
 * notice about the review.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { CertificateArgs } from "../register";
import { CertificateForm } from "./CertificateForm";
import { CertificateModel } from "./CertificateModel";
import { ReviewPending } from "./ReviewPending";

/**
 * The model starts loading in its constructor, and takes its lifetime from the entry.
 */
export const open = (entry: Entry<CertificateArgs>) => new CertificateModel(entry);

/** The page to apply for a skill, to correct a rejected application, or to wait for the review. */
export const View = observer(function CertificateScreen({ model }: { model: CertificateModel }) {
  // Inside `QueryView` the data has arrived, so an undefined form means that the review is going
  // on, not that something is still loading.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("certificate", model.entry.args.item.name)} />}>
      <QueryView of={model.loaded}>
        {({ form, demo }) => (form ? <CertificateForm form={form} demo={demo} model={model} /> : <ReviewPending />)}
      </QueryView>
    </OverflowScaffold>
  );
});
