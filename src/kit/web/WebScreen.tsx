import { observer } from "mobx-react-lite";
import { UrlLauncher } from "../../link/UrlLauncher";
import type { Entry } from "../../toolkit/PageStack";
import { BaseAppBar } from "../page/BaseAppBar";
import { R } from "./R";
import { type WebPage, WebPageModel } from "./WebPageModel";
import { WebPageSequenceView } from "./WebPageSequenceView";

export const open = (entry: Entry<WebPage>) => new WebPageModel(entry.args, entry.name === "/basewebview", entry);

export const View = observer(function WebScreen({ model: { title, frame } }: { model: WebPageModel }) {
  const { value: page } = frame.page;
  // a button that opens the browser, as some pages refuse to be shown in an iframe, or miss their storage there
  const wayOut = page &&
    !page.wish && { actionTitle: R.string("base_open_outside"), onPressed: () => UrlLauncher.launch(page.src) };
  return <WebPageSequenceView of={frame} title={title} appBar={<BaseAppBar title={title} {...wayOut} />} />;
});
