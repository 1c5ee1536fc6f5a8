import { layoutRectIn } from "../../../kit/dialogs/freePlace";
import type { ChatRoomData } from "../session/ChatRoomData";

/** A `ref` for placeholders. A tap on one is passed on to the button that replaces it after loading. */
export const earlyTapRef = (room: ChatRoomData) => (box: HTMLElement | null) => {
  const page = box?.closest("main");
  if (!page) return undefined;
  let tapped: ReturnType<typeof layoutRectIn> | undefined;
  const keep = ({ target }: MouseEvent) => {
    const place = (target as Element).closest<HTMLElement>("[data-later]");
    if (place) tapped = layoutRectIn(page, place);
  };
  page.addEventListener("click", keep);
  return () => {
    page.removeEventListener("click", keep);
    if (!tapped || !room.config || room.life.aborted) return;
    const { left, top, right, bottom } = tapped;
    requestAnimationFrame(() => {
      const { x, y } = page.getBoundingClientRect();
      const there = document.elementFromPoint(x + (left + right) / 2, y + (top + bottom) / 2);
      if (page.contains(there)) there?.closest("button")?.click();
    });
  };
};
