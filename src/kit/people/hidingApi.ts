import { ask } from "../../base/requests/ask";

export const hideIn = (place: number, hides: boolean) =>
  ask("room/topset", { form: { rid: place, hide: hides ? 1 : 0, ver: 1 } });
