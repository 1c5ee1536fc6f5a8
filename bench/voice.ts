import { median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

declare const mouth: GainNode;
declare const ear: AnalyserNode;

/** Replaces the microphone by a tone that can be switched, and listens to the sound that the page plays. */
function giveEars() {
  const context = new AudioContext();
  const voice = new OscillatorNode(context);
  const mouth = new GainNode(context, { gain: 0 });
  const microphone = context.createMediaStreamDestination();
  voice.connect(mouth).connect(microphone);
  voice.start();
  const ear = new AnalyserNode(context, { fftSize: 256 });
  Object.assign(globalThis, { mouth, ear });
  navigator.mediaDevices.getUserMedia = async () => microphone.stream.clone();
  const { set } = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, "srcObject") ?? {};
  Object.defineProperty(HTMLMediaElement.prototype, "srcObject", {
    set(voices: MediaStream | null) {
      set?.call(this, voices);
      for (const track of voices?.getTracks() ?? []) context.createMediaStreamSource(new MediaStream([track])).connect(ear);
    },
  });
}

/** Switches the tone and returns the time. Both pages run on one machine, so they share its clock. */
const speak = (on: boolean) => {
  mouth.gain.value = on ? 1 : 0;
  return performance.timeOrigin + performance.now();
};

const hear = async (on: boolean) => {
  const wave = new Float32Array(ear.fftSize);
  const hears = () => {
    ear.getFloatTimeDomainData(wave);
    return wave.some((value) => Math.abs(value) > 0.1);
  };
  while (hears() !== on) await new Promise((done) => setTimeout(done, 1));
  return performance.timeOrigin + performance.now();
};

const args = ["--allow-loopback-in-peer-connection", "--autoplay-policy=no-user-gesture-required"];

/** The delay with which two users on the seats of a room hear each other. */
export default inBrowser(async (service) => {
  const people = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: (await service.person()).uid });
  const pages = [];
  for (const [at, person] of people.entries()) {
    const page = await service.guest();
    await page.addInitScript(giveEars);
    await page.goto(`${service.address}/room/${rid}?as=${await service.call("ticket", { uid: person.uid })}`);
    await page.getByRole("button", { name: `${at + 2}号麦` }).tap();
    await page.getByRole("button", { name: "闭麦" }).waitFor();
    pages.push(page);
  }
  const [speaker, listener] = pages;
  if (!speaker || !listener) throw new Error("Nobody is there");

  const times: number[] = [];
  for (let round = 0; round < 21; round++) {
    const heard = listener.evaluate(hear, true);
    await speaker.waitForTimeout(100);
    const said = await speaker.evaluate(speak, true);
    if (round)
      times.push((await heard) - said); // the first round does not count, because it waits for the connection
    else await heard;
    await speaker.evaluate(speak, false);
    await listener.evaluate(hear, false);
  }
  return [
    { name: "from one mouth to the other ear", value: median(times), unit: "ms", limit: 140, waits: 80 },
    { name: "the slowest of twenty", value: Math.max(...times), unit: "ms", limit: 250, waits: 80 },
  ];
}, args);
