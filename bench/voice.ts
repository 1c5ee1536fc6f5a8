import { chromium } from "@playwright/test";
import { Service, startService } from "../e2e/service";
import type { VoiceEngine as Engine } from "../src/device/voice/VoiceEngine";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, median } from "./figure";

declare const VoiceEngine: typeof Engine;

interface Call {
  channelName: string;
  tokens: [string, string];
}

/** Two people in one page, so that one clock sees both: milliseconds from a tone's begin to its arrival, many times. */
async function delays({ channelName, tokens }: Call): Promise<number[]> {
  const context = new AudioContext();
  const voice = new OscillatorNode(context);
  const mouth = new GainNode(context, { gain: 0 });
  const microphone = context.createMediaStreamDestination();
  voice.connect(mouth).connect(microphone);
  voice.start();
  navigator.mediaDevices.getUserMedia = async () => microphone.stream;

  const ear = new AnalyserNode(context, { fftSize: 256 });
  const wave = new Float32Array(ear.fftSize);
  const hears = () => {
    ear.getFloatTimeDomainData(wave);
    return wave.some((value) => Math.abs(value) > 0.1);
  };
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const until = async (heard: boolean) => {
    while (hears() !== heard) await wait(1);
  };

  const url = `ws://${location.host}/voice`;
  const listener = new VoiceEngine(url, () => {});
  const { set } = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, "srcObject") ?? {};
  Object.defineProperty(HTMLMediaElement.prototype, "srcObject", {
    set(voices: MediaStream | null) {
      set?.call(this, voices);
      for (const track of voices?.getTracks() ?? []) context.createMediaStreamSource(new MediaStream([track])).connect(ear);
    },
  });
  listener.mute(true);
  listener.join(tokens[1], channelName, 2);
  const speaker = new VoiceEngine(url, () => {});
  speaker.join(tokens[0], channelName, 1);

  const times: number[] = [];
  for (let round = 0; round < 21; round++) {
    mouth.gain.value = 1;
    const start = performance.now();
    await until(true);
    if (round) times.push(performance.now() - start); // the first one waits for the connection
    mouth.gain.value = 0;
    await until(false);
    await wait(300);
  }
  return times;
}

export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService(".", "--dev");
  const args = ["--allow-loopback-in-peer-connection", "--autoplay-policy=no-user-gesture-required"];
  const browser = await chromium.launch({ executablePath: installed() ?? "", args });
  const service = new Service(ports, browser);
  const page = await service.guest("/phoneauth");
  const engine = 'import { VoiceEngine } from "/src/device/voice/VoiceEngine.ts"; globalThis.VoiceEngine = VoiceEngine;';
  await page.addScriptTag({ type: "module", content: engine });
  await page.waitForFunction(() => "VoiceEngine" in globalThis);
  const times = await page.evaluate(delays, await service.call("call", { uids: [1, 2] }));
  await browser.close();
  program.kill("SIGKILL");
  return [
    { name: "from one mouth to the other ear", value: median(times), unit: "ms", limit: 250 },
    { name: "the slowest of twenty", value: Math.max(...times), unit: "ms", limit: 250 },
  ];
};
