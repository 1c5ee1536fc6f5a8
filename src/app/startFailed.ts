import { createRoot } from "react-dom/client";
import { R } from "./R";
import { StartNotice } from "./StartNotice";

/** Something that the whole app stands on did not open, such as the browser's storage. */
export function startFailed(error: unknown) {
  reportError(error);
  createRoot(document.body.appendChild(document.createElement("div"))).render(
    <StartNotice
      picture={R.imagePath("failed.svg")}
      title={R.string("start_failed_title")}
      text={R.string("start_failed_text")}
      button={R.string("retry")}
      onTap={() => location.reload()}
    />,
  );
}
