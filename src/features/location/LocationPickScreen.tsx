/*
 * Shows a map page in a frame and closes with the place that the user picks there. `open` makes
 * the picker, which judges the messages, and a query that checks the connection; the frame is
 * drawn only after that check. From then on the frame's load events lead to a greeting, and window
 * messages go to the picker.
 */
import { observer } from "mobx-react-lite";
import { type SyntheticEvent, useEffect, useRef } from "react";
import { Loading } from "../../kit/loading/Loading";
import { Query } from "../../kit/loading/Query";
import { QueryView } from "../../kit/loading/QueryView";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { assertOnline } from "../../kit/web/assertOnline";
import { guardFrameStep } from "../../toolkit/browserHistory";
import type { Entry } from "../../toolkit/PageStack";
import { LocationPicker } from "./LocationPicker";
import css from "./LocationPickScreen.module.css";
import { R } from "./R";

export const open = ({ args, life, close }: Entry<{ url: string }, Record<string, unknown>>) => ({
  picker: new LocationPicker(args.url, close),
  line: new Query(life, async () => assertOnline()),
});

export const View = observer(function LocationPickScreen({ model: { picker, line } }: { model: ReturnType<typeof open> }) {
  return (
    <div className={css.screen}>
      <BaseAppBar title={R.string("location")} />
      <div className={css.place}>
        <QueryView of={line}>{() => <Frame picker={picker} />}</QueryView>
      </div>
    </div>
  );
});

const Frame = observer(function Frame({ picker }: { picker: LocationPicker }) {
  const frame = useRef<HTMLIFrameElement>(null);
  useEffect(() => {
    // The frame's window is read when a message comes, not when the listener is added, so the
    // picker compares the sender with the current one.
    const handleMessage = (event: MessageEvent) => picker.handleMessage(frame.current?.contentWindow ?? null, event);
    addEventListener("message", handleMessage);
    // Without this, a closed screen would go on passing messages to its picker.
    return () => removeEventListener("message", handleMessage);
  }, [picker]);
  // Runs at each load of the frame. `loading` has to be read before `greet`, which sets it to
  // false: the first load therefore adds no step, and each later one does. Every page that arrives
  // is greeted anew.
  const arrive = ({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) => {
    if (!picker.loading) guardFrameStep(); // the map has opened another page, which adds a history entry
    picker.greet(currentTarget.contentWindow);
  };
  return (
    <>
      <iframe ref={frame} src={picker.url} title={R.string("location")} allow="geolocation" onLoad={arrive} />
      {picker.loading && <Loading />}
    </>
  );
});
