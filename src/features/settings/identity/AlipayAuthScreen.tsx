/*
 * Shows the model's web page that leads to Alipay, with a button below it once the model asks for
 * a tap.
 */
import { observer } from "mobx-react-lite";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { WebPageSequenceView } from "../../../kit/web/WebPageSequenceView";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { AlipayAuthModel } from "./AlipayAuthModel";

export const open = (entry: Entry<{ html: string }>) => new AlipayAuthModel(entry);

export const View = observer(function AlipayAuthScreen({ model: { frame, needsTap, leave } }: { model: AlipayAuthModel }) {
  const title = R.string("id_alipay");
  // Runs `leave` without a URL, so the model launches the service's page again instead of an
  // `alipays:` link.
  const foot = needsTap && (
    <BottomButton busy={leave.busy} onTap={() => leave.run()}>
      {R.string("id_open_alipay")}
    </BottomButton>
  );
  return <WebPageSequenceView of={frame} title={title} appBar={<BaseAppBar title={title} />} foot={foot} />;
});
