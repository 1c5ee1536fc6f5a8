/*
 * Renders a tab header above a fixed message; nothing is loaded, so the model stays empty.
 */
import { ErrorData } from "../../kit/ErrorData";
import { R } from "../R";
import { TabHeader } from "../TabHeader";

export const open = () => ({});

export const View = () => (
  <>
    <TabHeader>
      <h1>{R.string("tab_discovery")}</h1>
    </TabHeader>
    <ErrorData message={R.string("discovery_empty")} />
  </>
);
