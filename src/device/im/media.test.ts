/*
 * Checks which path or error code an upload gives for an HTTP status, against a fake request that
 * answers at once.
 */
import { afterEach, expect, test, vi } from "vitest";
import { imErrorCodes } from "../../../wire/im";
import { uploadMedia } from "./media";

afterEach(() => vi.unstubAllGlobals());

// Status 415 depends on the file's type: image/png gives damaged, audio/mp4 gives unfit.
test.each([
  [200, "im/a.webp"],
  [401, imErrorCodes.noLine],
  [403, imErrorCodes.unknownToken],
  [413, imErrorCodes.tooLarge],
  [415, imErrorCodes.damaged],
  [415, imErrorCodes.unfit, "audio/mp4"],
  [429, imErrorCodes.unfit],
  [503, imErrorCodes.noLine],
])("an upload that is answered with status %i gives %s", async (status, result, type = "image/png") => {
  class Request {
    status = status;
    responseText = "im/a.webp";
    upload = {};
    onload = () => {};
    open() {}
    setRequestHeader() {}
    send() {
      // By now uploadMedia has replaced the empty handler, so this settles its promise.
      this.onload();
    }
  }
  vi.stubGlobal("XMLHttpRequest", Request);
  expect(await uploadMedia("im/media", "token", `data:${type},`)).toBe(result);
});
