/*
 * Renders a tab header above a placeholder; its model is an empty object.
 */
import { ComingSoon } from "../ComingSoon";
import { R } from "../R";
import { TabHeader } from "../TabHeader";

export const open = () => ({});

export const View = () => (
  <>
    <TabHeader>
      <h1>{R.string("tab_discovery")}</h1>
    </TabHeader>
    <ComingSoon />
  </>
);
