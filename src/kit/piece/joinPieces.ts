import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { showError } from "../dialogs/Toast";
import { combinePieces } from "./pieceApi";

/** Where the answer got lost the pieces may be gone: whoever shows them looks anew. */
export const joinPieces = (...wish: Parameters<typeof combinePieces>) =>
  combinePieces(...wish).catch((error) => {
    if (!isOutcomeUnknown(error)) throw error;
    showError(error);
  });
