import { observable, runInAction, when } from "mobx";
import type { ComponentType } from "react";
import type { ChatRoomData } from "../session/ChatRoomData";

interface LayerModel {
  /** Whether the layer shows something that no dialog should cover. */
  readonly isBusy?: boolean;
}
interface Chunk<Model extends object> {
  /** Creates the layer's model. `life` ends when the room's page closes. */
  open(room: ChatRoomData, life: AbortSignal): Model;
  View: ComponentType<{ model: Model }>;
}
type Place = "page" | "chat";
type Layer = { id: number; place: Place; View: ComponentType<{ model: object }>; model: LayerModel };

const loads: { load(): Promise<Chunk<object>>; place: Place }[] = [];

/** Adds a layer over the page, or over the chat. Touches go through it, except where it says `pointer-events: auto`. */
export function registerRoomLayer<Model extends object>(load: () => Promise<Chunk<Model>>, place: Place = "page") {
  loads.push({ load: load as unknown as () => Promise<Chunk<object>>, place }); // a view only draws the model of its own chunk
}

/** Opens the layers once the room's state has loaded. One that does not load is left out. */
export function openLayers(room: ChatRoomData, life: AbortSignal) {
  const layers = observable.array<Layer>([], { deep: false });
  const open = ({ load, place }: (typeof loads)[number], id: number) =>
    load().then(
      ({ open, View }) => life.aborted || runInAction(() => layers.push({ id, place, View, model: open(room, life) })),
      (error) => console.warn("A layer does not load", error),
    );
  when(
    () => room.config !== undefined,
    () => loads.forEach(open),
    { signal: life },
  );
  return layers;
}
