import { observable, runInAction } from "mobx";

/** Text that screen readers speak at once, through a live region. */
export const screenReaderText = observable({ text: "" });

/** Milliseconds between announcements, so that users can listen. Of the messages in between only the newest is read out. */
const pause = 5000;
let missed = 0;
let newest = "";
/** Announcements that concern the user himself. They are all spoken, not just counted. */
let his = "";
let timer: ReturnType<typeof setTimeout> | undefined;

function speak() {
  timer = undefined;
  const text = missed > 1 ? `${newest}，另有${missed - 1}条` : newest;
  runInAction(() => (screenReaderText.text = his + text));
  if (!his && !text) return; // the empty text is set, too: a user who reads the page later finds no old one
  his = newest = "";
  missed = 0;
  timer = setTimeout(speak, pause);
}

/** Announces one of many messages, such as a chat's. `isHis`: it concerns the user himself. */
export function announceToScreenReader(text: string, { isHis = false } = {}) {
  if (isHis)
    his = `${his.replace(`${text}。`, "")}${text}。`; // speaks a repeated text only once, such as that of ten equal gifts
  else {
    newest = text;
    missed++;
  }
  if (!timer) speak();
}
