/*
 * Plays the service's side of picture uploads with a fake XMLHttpRequest. Each request registers
 * itself in a shared list, where a test waits for it and then answers, breaks or outlives it. The
 * picked files come from a queue, so they must be added before the tap that takes them.
 */
import { expect, test, vi } from "vitest";
import type { UploadedImage } from "../../../wire/upload";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { ImageUploadModel } from "./ImageUploadModel";

/** The files that the user selects next. Undefined: he cancels. */
const chosen = vi.hoisted(() => [] as (File | undefined)[]);
// Vitest moves these mocks above the imports, which is why `chosen` is created with `vi.hoisted`.
// An empty queue acts like a cancelled selection.
vi.mock("../../device/pickFile", () => ({ pickFile: async () => chosen.shift() }));
vi.mock("../../device/shrinkForSending", () => ({ shrinkForSending: async (file: File) => file }));

/** An upload request that waits until the test answers it. */
class Line {
  static all: Line[] = [];
  upload: { onprogress?(sent: { loaded: number; total: number }): void } = {};
  responseText = "";
  status = "";
  onload = () => {};
  onerror = () => {};
  onabort = () => {};
  body = new Blob();
  constructor() {
    Line.all.push(this);
  }
  open() {}
  setRequestHeader() {}
  getResponseHeader() {
    // Returned for whichever header is asked for.
    return this.status;
  }
  send(body: Blob) {
    this.body = body;
  }
  abort() {
    this.onabort();
  }
  answer(reply: object) {
    this.responseText = JSON.stringify(reply);
    this.onload();
  }
}
vi.stubGlobal("XMLHttpRequest", Line);
/**
 * Waits for the total number of requests so far, not for further ones, and returns the newest.
 */
const lines = async (count: number) => {
  await expect.poll(() => Line.all.length).toBe(count);
  return Line.all.at(-1) as Line;
};
const picture = (name: string) => new File([name], name, { type: "image/jpeg" });
const image = (name: string) => ({ success: true, data: { name, width: 8, height: 6 } });

test("the newer of two pictures wins, a failed upload can be repeated, and a refused picture is dropped", async () => {
  const life = new AbortController();
  const taken: UploadedImage[] = [];
  // `push` returns the new length: 1 for the first picture, so the callback says false and the
  // model keeps its preview.
  const model = new ImageUploadModel({ params: { hook: "editIcon" }, onComplete: (image) => taken.push(image) > 1 }, life.signal);
  chosen.push(picture("old"), picture("new"));

  void model.tap();
  const old = await lines(1);
  old.upload.onprogress?.({ loaded: 50, total: 50 });
  expect(model.progress).toBe(99); // all bytes are sent, but the picture is not accepted yet
  // Nothing has failed yet, so this tap picks "new" and aborts the upload of "old", whose answer
  // below must not reach `taken`.
  void model.tap();
  const broken = await lines(2);
  old.answer(image("old.webp"));
  broken.onerror();
  await expect.poll(() => model.failed).toBe(true);
  expect([model.progress, taken]).toEqual([-1, []]);

  // After the failure a tap skips the picker and sends the kept picture, as the body below proves
  // with "new".
  void model.tap();
  const again = await lines(3);
  const sent = await again.body.text();
  expect(sent).toMatch(/name="hook"\r\n\r\neditIcon\r\n.*filename="image.jpg".*\r\n\r\nnew\r\n--.*--\r\n$/s);
  again.answer(image("new.webp"));
  await expect.poll(() => model.progress).toBe(100);
  expect(taken).toEqual([{ name: "new.webp", width: 8, height: 6 }]);
  expect(model.preview).not.toBe(""); // `onComplete` has returned false, so the model keeps the picture

  chosen.push(picture("bad"), picture("late"));
  void model.tap();
  // A refusal by the service, unlike a broken connection, clears the place instead of offering a
  // retry.
  (await lines(4)).answer({ success: false, msg: "图片无法识别，请换一张" });
  await expect.poll(() => model.preview).toBe("");
  expect(model.failed).toBe(false);

  void model.tap();
  const late = await lines(5);
  // The end of the owner's life drops the picture, so the late answer leaves `taken` at one entry.
  life.abort();
  late.answer(image("late.webp"));
  await Promise.resolve();
  expect(taken.length).toBe(1);
});

test("an upload with an expired login logs the user out", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "seven" });
  // The list still holds the requests of the test before, and `lines` counts from the start.
  Line.all = [];
  chosen.push(picture("a"));
  void new ImageUploadModel({ onComplete: () => true }, new AbortController().signal).tap();
  const line = await lines(1);
  line.status = '{"status":403}';
  line.answer({ success: false, msg: "登录已失效，请重新登录" });
  // Checked without waiting: the logout happens while the answer is handled.
  expect(Session.isLogined).toBe(false);
});
