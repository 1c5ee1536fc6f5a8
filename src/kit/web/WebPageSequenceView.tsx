import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useRef } from "react";
import { R } from "../../base/R";
import { QueryView } from "../loading/QueryView";
import type { IframePage } from "./IframePage";
import type { WebPageSequence } from "./WebPageSequence";
import css from "./WebPageSequenceView.module.css";

interface ScreenProps {
  of: WebPageSequence;
  title: string;
  appBar: ReactNode;
  /** Shown below the page. */
  foot?: ReactNode;
}

/** A screen that shows web pages. */
export const WebPageSequenceView = observer(function WebPageSequenceView({ of, title, appBar, foot }: ScreenProps) {
  return (
    <div className={css.screen}>
      {appBar}
      <div className={css.place}>
        {of.pages.map((page) => (
          <Frame key={page.id} page={page} title={title} isSeen={page === of.page.value} onLoad={() => of.arrive(page)} />
        ))}
        <QueryView of={of.page}>
          {() => of.loading && <div className={css.line} role="progressbar" aria-label={R.string("base_loading")} />}
        </QueryView>
      </div>
      {foot}
    </div>
  );
});

const rights = "allow-scripts allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox";

interface FrameProps {
  page: IframePage;
  title: string;
  isSeen: boolean;
  onLoad(): void;
}

/**
 * An iframe with a page. Only the service's own pages get `allow-same-origin`, as they
 * are at another host than the app, and the app refuses to be opened in their iframe.
 */
const Frame = observer(function Frame({ page, title, isSeen, onLoad }: FrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const helper = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const handleMessage = (event: MessageEvent) => {
      const shown = frame.current?.contentWindow;
      if (!event.source || !shown) return;
      if (event.source === shown) page.connect(event);
      else if (event.source === helper.current?.contentWindow)
        page.connectOther(event, Array.from(window, (_, at) => window[at]).indexOf(shown));
    };
    addEventListener("message", handleMessage);
    return () => removeEventListener("message", handleMessage);
  }, [page]);
  const sandbox = page.wish ? `${rights} allow-same-origin` : rights;
  return (
    <>
      <iframe
        ref={frame}
        src={page.src}
        className={css.page}
        title={title}
        sandbox={sandbox}
        data-seen={isSeen}
        onLoad={onLoad}
      />
      {/* pages opened by a form or by going back have no script of ours, so a hidden iframe of the same host connects them */}
      {page.wish && page.others > 0 && (
        <iframe key={page.others} ref={helper} src={page.src} sandbox={sandbox} title={title} hidden />
      )}
    </>
  );
});
