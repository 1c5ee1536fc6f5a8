import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { Loading } from "../../kit/loading/Loading";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import type { Entry } from "../../toolkit/PageStack";
import { LocationPicker } from "./LocationPicker";
import css from "./LocationPickScreen.module.css";
import { R } from "./R";

export const open = ({ args, close }: Entry<{ url: string }, Record<string, unknown>>) => new LocationPicker(args.url, close);

export const View = observer(function LocationPickScreen({ model }: { model: LocationPicker }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    const hear = (event: MessageEvent) => model.hear(frame.current?.contentWindow ?? null, event);
    addEventListener("message", hear);
    return () => removeEventListener("message", hear);
  }, [model]);
  return (
    <div className={css.screen}>
      <BaseAppBar title={R.string("location")} />
      <div className={css.place}>
        <iframe
          ref={frame}
          src={model.url}
          title={R.string("location")}
          allow="geolocation"
          onLoad={() => model.greet(frame.current?.contentWindow ?? null)}
        />
        {model.loading && <Loading />}
      </div>
    </div>
  );
});
