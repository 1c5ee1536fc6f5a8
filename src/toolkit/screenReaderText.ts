import { observable, runInAction } from "mobx";

/** What a reader of the screen hears without asking. */
export const screenReaderText = observable({ text: "" });

/** People need a while to listen: what comes meanwhile is only counted. */
const pause = 5000;
let missed = 0;
let newest = "";
/** What concerns the user himself is not lost among the rest. */
let his = "";
let timer: ReturnType<typeof setTimeout> | undefined;

function speak() {
  timer = undefined;
  const text = missed > 1 ? `${newest}，另有${missed - 1}条` : newest;
  runInAction(() => (screenReaderText.text = his + text));
  if (!his && !text) return; // who reads the page later finds nothing of it
  his = newest = "";
  missed = 0;
  timer = setTimeout(speak, pause);
}

/** Tells of one line among many, such as a chat's. */
export function announce(text: string, { isHis = false } = {}) {
  if (isHis)
    his = `${his.replace(`${text}。`, "")}${text}。`; // the same gift may come ten times
  else {
    newest = text;
    missed++;
  }
  if (!timer) speak();
}
