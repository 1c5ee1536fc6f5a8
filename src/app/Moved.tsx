import { createRoot } from "react-dom/client";
import { Picture } from "../kit/Picture";
import css from "./Moved.module.css";
import { R } from "./R";

const flag = "quorin.moved";

/** Another page took this device over. Only a fresh start ends all that a page does, its sockets and stale settings too. */
export function moveAway() {
  sessionStorage.setItem(flag, "1");
  location.reload();
}

/** Holds the start of a page that another one took over, until its user wants to go on here. */
export async function wantedHere(): Promise<void> {
  if (!sessionStorage.getItem(flag)) return;
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  await new Promise<void>((wanted) => root.render(<Moved onReturn={wanted} />));
  sessionStorage.removeItem(flag);
  root.unmount();
}

function Moved({ onReturn }: { onReturn(): void }) {
  return (
    <main className={css.page}>
      <Picture src={R.imagePath("moved.svg")} width={120} />
      <h1>{R.string("moved_title")}</h1>
      <p>{R.string("moved_text")}</p>
      <button type="button" onClick={onReturn}>
        {R.string("moved_return")}
      </button>
    </main>
  );
}
