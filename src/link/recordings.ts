import { action, observable } from "mobx";

const running = observable.set<AbortSignal>([], { deep: false });

/** What is said into a recording is for its receiver, not for a room where its user may talk, whatever engine records. */
export const recordings = {
  get isAnyRunning() {
    return running.size > 0;
  },
  begin(life: AbortSignal) {
    action(() => running.add(life))();
    life.addEventListener(
      "abort",
      action(() => running.delete(life)),
      { once: true },
    );
  },
};
