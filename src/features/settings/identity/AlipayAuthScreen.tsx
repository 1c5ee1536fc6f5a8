import { useEffect, useRef } from "react";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { AlipayAuthModel } from "./AlipayAuthModel";
import css from "./AlipayAuthScreen.module.css";

export const open = (entry: Entry<{ html: string }>) => new AlipayAuthModel(entry);

export function View({ model }: { model: AlipayAuthModel }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const hear = ({ source, data }: MessageEvent) => {
      if (source && source === frame.current?.contentWindow) model.hear(data);
    };
    addEventListener("message", hear);
    return () => removeEventListener("message", hear);
  }, [model]);
  const title = R.string("id_alipay");
  return (
    <div className={css.screen}>
      <BaseAppBar title={title} />
      <iframe ref={frame} className={css.page} title={title} srcDoc={model.html} sandbox="allow-scripts allow-forms" />
    </div>
  );
}
