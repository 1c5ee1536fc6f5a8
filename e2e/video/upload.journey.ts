/*
 * Makes a real film in the browser, writes coordinates into it, uploads it through the page and
 * fetches what the service has kept. `record` supplies the bytes, `recordPicture` repeats it until
 * there is a picture track, and `placed` inserts the coordinates. The test then looks for them in
 * the film from before and after the upload.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { fetchFrom } from "../service";

/** Records a second of a grey picture and a tone, as MP4. */
const record = (page: Page) =>
  page.evaluate(async () => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 96, height: 64 });
    const paper = canvas.getContext("2d");
    // A canvas stream gets a new frame only when the canvas is painted, hence the steady
    // redrawing.
    const drawing = setInterval(() => paper?.fillRect(0, 0, 96 * Math.random(), 64), 30);
    const sound = new AudioContext();
    const tone = new OscillatorNode(sound);
    const line = sound.createMediaStreamDestination();
    tone.connect(line);
    tone.start();
    const stream = new MediaStream([...canvas.captureStream(30).getTracks(), ...line.stream.getTracks()]);
    const recorder = new MediaRecorder(stream, { mimeType: "video/mp4" });
    // Started without a time slice, the recorder hands over its data in one piece after `stop`, so
    // the first event holds the whole film.
    const film = new Promise<Blob>((done) => (recorder.ondataavailable = ({ data }) => done(data)));
    recorder.start();
    await new Promise((done) => setTimeout(done, 1000));
    recorder.stop();
    clearInterval(drawing);
    // A blob cannot leave `evaluate`, but a list of numbers can.
    return [...new Uint8Array(await (await film).arrayBuffer())];
  });

/** Records again until there is a picture, because a busy machine may have none within a second. */
async function recordPicture(page: Page) {
  let film = Buffer.alloc(0);
  await expect(async () => {
    film = Buffer.from(await record(page));
    expect(film.includes("vide")).toBe(true); // the kind of a track with pictures
  }).toPass();
  return film;
}

/** Adds the place where the video was taken, as a phone does. */
function placed(film: Buffer) {
  const place = "\0\0\0\x26udta\0\0\0\x1e\xa9xyz\0\x12\x15\xc7+31.2304+121.4737/";
  // The four bytes before a box's name hold its size.
  const moov = film.indexOf("moov") - 4;
  const end = moov + film.readUInt32BE(moov);
  // The box must count what is put at its end: 1000 bytes become 1038. Latin1 keeps one byte for
  // each character, so `place.length` is right.
  film.writeUInt32BE(end - moov + place.length, moov);
  return Buffer.concat([film.subarray(0, end), Buffer.from(place, "latin1"), film.subarray(end)]);
}

test("an uploaded video loses the place where it was taken, and plays", async ({ service }) => {
  const me = await service.person();
  const page = await me.open(`/image/${me.uid}`);
  const film = placed(await recordPicture(page));
  // Starts waiting before the tap, or the event could be missed.
  const chooser = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: "上传视频" }).tap();
  await (await chooser).setFiles({ name: "a.mp4", mimeType: "video/mp4", buffer: film });
  await page.getByRole("button", { name: "播放视频" }).tap();
  const player = page.locator("video").first();
  await expect.poll(() => player.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0.3);
  const kept = Buffer.from(
    await (await fetchFrom(service.ports, new URL(`${await player.getAttribute("src")}`).pathname.slice(1))).arrayBuffer(),
  );
  // The first row shows that the search does find the coordinates where they exist.
  expect([film, kept].map((bytes) => [bytes.includes("moov"), bytes.includes("+31.2304")])).toEqual([
    [true, true],
    [true, false],
  ]);
});
