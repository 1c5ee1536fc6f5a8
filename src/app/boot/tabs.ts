import type { ComponentType } from "react";
import { Loaded } from "../../kit/Loaded";
import * as HomeScreen from "../home/HomeScreen";
import { R } from "../R";

/** `reload`: its tab was tapped again, or the user came back to it from another page. */
type TabModel = object & { reload?(): unknown };
interface Chunk<Model extends TabModel> {
  open(life: AbortSignal): Model;
  View: ComponentType<{ model: Model }>;
}
const tab = <Model extends TabModel>(load: () => Promise<Chunk<Model>>, needsLogin = false) => ({
  load: load as unknown as () => Promise<Chunk<TabModel>>, // a view only ever draws the model of its own chunk
  needsLogin,
});

/** In the order of the bar. The first one comes with the app, each other one when it is first seen. */
export const tabs = {
  home: tab(async () => HomeScreen),
  message: tab(() => import("../message/MessageScreen"), true),
  discovery: tab(() => import("../discovery/DiscoveryScreen")),
  mine: tab(() => import("../mine/MineScreen"), true),
};

export type TabName = keyof typeof tabs;
export const tabNames = Object.keys(tabs) as TabName[];

/** A tab's page from its first visit on, with all that it holds. */
export class TabPage {
  readonly #end = new AbortController();
  readonly content: Loaded<{ View: ComponentType<{ model: TabModel }>; model: TabModel }>;

  constructor(name: TabName, life: AbortSignal) {
    const own = AbortSignal.any([life, this.#end.signal]);
    this.content = new Loaded(own, async () => {
      const { open, View } = await tabs[name].load().catch(() => {
        throw new Error(R.string("network_unavailable"));
      });
      return { View, model: open(own) };
    });
  }

  reload = () => this.content.value?.model.reload?.();
  close = () => this.#end.abort();
}
