import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { showError } from "../dialogs/Toast";
import { combinePieces } from "./pieceApi";

/** Combines pieces. Does not throw if the response got lost, so that the caller loads the pieces again. */
export const tryCombinePieces = (...wish: Parameters<typeof combinePieces>) =>
  combinePieces(...wish).catch((error) => {
    if (!isOutcomeUnknown(error)) throw error;
    showError(error);
  });
