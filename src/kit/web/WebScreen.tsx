import { observer } from "mobx-react-lite";
import { type SyntheticEvent, useEffect, useRef } from "react";
import { MainChannel } from "../../base/phone/MainChannel";
import { R } from "../../base/R";
import { coverFrame } from "../../toolkit/browserBack";
import type { Entry } from "../../toolkit/PageStack";
import { LoadedView } from "../loading/LoadedView";
import { BaseAppBar } from "../page/BaseAppBar";
import type { Page } from "./loadPage";
import { type WebPage, WebPageModel } from "./WebPageModel";
import css from "./WebScreen.module.css";

export const open = ({ name, args, life }: Entry<WebPage>) => new WebPageModel(args, name === "/basewebview", life);

export const View = observer(function WebScreen({ model }: { model: WebPageModel }) {
  const { value: page } = model.page;
  // some pages refuse to stand in a frame, or miss their storage there
  const wayOut = page &&
    "src" in page && { actionTitle: R.string("base_open_outside"), onPressed: () => MainChannel.viewUrl(page.src) };
  return (
    <div className={css.screen}>
      <BaseAppBar title={model.title} {...wayOut} />
      <div className={css.place}>
        <LoadedView of={model.page}>{(page) => <Frame page={page} model={model} />}</LoadedView>
      </div>
    </div>
  );
});

/** Without `allow-same-origin`, no page in it has a storage in common with the app. */
const Frame = observer(function Frame({ page, model }: { page: Page; model: WebPageModel }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const hear = (event: MessageEvent) => {
      if (event.source && event.source === frame.current?.contentWindow) model.connect(event);
    };
    addEventListener("message", hear);
    return () => removeEventListener("message", hear);
  }, [model]);
  const arrived = useRef<HTMLIFrameElement>(null);
  const arrive = ({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) => {
    if (arrived.current === currentTarget) coverFrame();
    arrived.current = currentTarget;
    model.arrive();
  };
  const [key, src, html] = "html" in page ? [page.key, undefined, page.html] : [page.src, page.src];
  const rights = "allow-scripts allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox";
  return (
    <>
      <iframe
        key={key}
        ref={frame}
        src={src}
        srcDoc={html}
        className={css.page}
        title={model.title}
        sandbox={rights}
        onLoad={arrive}
      />
      {model.loading && <div className={css.line} role="progressbar" aria-label={R.string("base_loading")} />}
    </>
  );
});
