import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import type { Entry } from "../../toolkit/PageStack";
import { BaseAppBar } from "../BaseAppBar";
import { LoadedView } from "../LoadedView";
import type { Page } from "./loadPage";
import { type WebPage, WebPageModel } from "./WebPageModel";
import css from "./WebScreen.module.css";

export const open = ({ name, args, life }: Entry<WebPage>) => new WebPageModel(args, name === "/basewebview", life);

export const View = observer(function WebScreen({ model }: { model: WebPageModel }) {
  return (
    <div className={css.screen}>
      <BaseAppBar title={model.title} />
      <div className={css.place}>
        <LoadedView of={model.page}>{(page) => <Frame page={page} model={model} />}</LoadedView>
      </div>
    </div>
  );
});

/** Without `allow-same-origin`, no page in it has a storage in common with the app. */
function Frame({ page, model }: { page: Page; model: WebPageModel }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const hear = (event: MessageEvent) => {
      if (event.source && event.source === frame.current?.contentWindow) model.connect(event);
    };
    addEventListener("message", hear);
    return () => removeEventListener("message", hear);
  }, [model]);
  const [key, content] = "html" in page ? [page.key, { srcDoc: page.html }] : [page.src, { src: page.src }];
  return (
    <iframe
      key={key}
      ref={frame}
      {...content}
      className={css.page}
      title={model.title}
      sandbox="allow-scripts allow-forms allow-modals"
    />
  );
}
