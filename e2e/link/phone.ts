import { registerAgora } from "../../src/device/agora";
import { Agora } from "../../src/link/Agora";

/** A phone that only talks: its microphone hears one steady tone, and it can tell which tones arrive. */
const peers: RTCPeerConnection[] = [];
const Native = RTCPeerConnection;
window.RTCPeerConnection = class extends Native {
  constructor(configuration?: RTCConfiguration) {
    super(configuration);
    peers.push(this);
  }
};

const events: { type: string; message: unknown }[] = [];
const context = new AudioContext();
let heard: RTCPeerConnection | undefined;
let analyser: AnalyserNode | undefined;

/** All that the newest connection brings. What an older one left behind must not count. */
function ears(): AnalyserNode | undefined {
  const peer = peers.at(-1);
  if (peer?.connectionState !== "connected") return undefined;
  if (peer === heard) return analyser;
  heard = peer;
  analyser = new AnalyserNode(context, { fftSize: 8192, smoothingTimeConstant: 0 });
  const [, ...voices] = peer.getReceivers();
  for (const { track } of voices) context.createMediaStreamSource(new MediaStream([track])).connect(analyser);
  return analyser;
}

const phone = {
  events,

  async join(token: string, channel: string, uid: number, pitch: number | undefined) {
    navigator.mediaDevices.getUserMedia = async () => {
      if (pitch === undefined) throw new DOMException("Refused", "NotAllowedError");
      const voice = new OscillatorNode(context, { frequency: pitch });
      const microphone = context.createMediaStreamDestination();
      voice.connect(microphone);
      voice.start();
      return microphone.stream;
    };
    registerAgora(() => `ws://${location.host}/voice`);
    await Agora.onMessageReceived((event) => events.push(event), new AbortController().signal);
    await Agora.startEngineWithAppId("");
    await Agora.enableAudioVolumeIndication(500, 3);
    await Agora.joinChannel(token, channel, uid);
  },

  /** Whether a tone of this pitch arrives now, well above everything else that could. */
  hears(pitch: number): boolean {
    const analyser = ears();
    if (!analyser) return false;
    const levels = new Float32Array(analyser.frequencyBinCount);
    analyser.getFloatFrequencyData(levels);
    return (levels[Math.round((pitch * analyser.fftSize) / context.sampleRate)] ?? -200) > -60;
  },

  /** Whether anybody can be heard now. */
  get loud(): boolean {
    const wave = new Float32Array(8192);
    ears()?.getFloatTimeDomainData(wave);
    return wave.some((value) => Math.abs(value) > 0.02);
  },
};
Object.assign(window, { phone });
export type Phone = typeof phone;
