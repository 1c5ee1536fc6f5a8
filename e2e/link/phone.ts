import { registerAgora } from "../../src/device/agora";
import { offerFile } from "../../src/device/files";
import { registerPhoneAuth } from "../../src/device/phoneAuth";
import { VoiceConnection } from "../../src/device/voice/VoiceConnection";
import { Agora } from "../../src/link/Agora";
import { PhoneAuth } from "../../src/link/PhoneAuth";

/** All WebRTC connections of the page. This script simulates a phone's native sides without the app. */
const peers: RTCPeerConnection[] = [];
const Native = RTCPeerConnection;
window.RTCPeerConnection = class extends Native {
  constructor(configuration?: RTCConfiguration) {
    super({ ...configuration, iceServers: [] }); // sends no STUN requests to servers outside of this machine
    peers.push(this);
  }
};

const events: { type: string; message: unknown }[] = [];
const context = new AudioContext();
let opened: MediaStream | undefined;
let heard = "";
let analyser: AnalyserNode | undefined;

/** Listens to all voices of the newest connection. What an older one left behind must not count. */
function ears(): AnalyserNode | undefined {
  const peer = peers.findLast(({ connectionState }) => connectionState === "connected");
  const tracks = peer?.getReceivers().map(({ track }) => track) ?? [];
  const voices = tracks.slice(1).filter(({ kind }) => kind === "audio");
  const ids = voices.map(({ id }) => id).join(" ");
  if (ids === heard) return analyser;
  heard = ids;
  analyser = new AnalyserNode(context, { fftSize: 8192, smoothingTimeConstant: 0 });
  for (const voice of voices) context.createMediaStreamSource(new MediaStream([voice])).connect(analyser);
  return analyser;
}

const phone = {
  events,
  /** The address of the voice service. */
  service: `ws://${location.host}/voice`,

  /** Opens the one-key login, and returns its result. */
  askNumber() {
    registerPhoneAuth(() => "/phoneauth?device=7");
    return PhoneAuth.getLoginToken();
  },

  /** Lets the microphone hear a tone of this pitch. Undefined: it may not be used. */
  setMicrophone(pitch: number | undefined) {
    navigator.mediaDevices.getUserMedia = async () => {
      if (pitch === undefined) throw new DOMException("Refused", "NotAllowedError");
      const voice = new OscillatorNode(context, { frequency: pitch });
      const microphone = context.createMediaStreamDestination();
      voice.connect(microphone);
      voice.start();
      opened = microphone.stream;
      return opened;
    };
  },

  /** Ends the open microphone, as an unplugged headset does. */
  unplug() {
    for (const track of opened?.getTracks() ?? []) {
      track.stop();
      track.dispatchEvent(new Event("ended"));
    }
  },

  async join(token: string, channel: string, uid: number) {
    registerAgora(async () => (owner) => new VoiceConnection(phone.service, owner));
    await Agora.onMessageReceived((event) => events.push(event), new AbortController().signal);
    await Agora.startEngineWithAppId("");
    await Agora.enableAudioVolumeIndication(500, 3);
    await Agora.joinChannel(token, channel, uid);
  },

  /** Plays a tone for everybody in the channel, in a loop of one second. */
  async play(pitch: number) {
    const rate = 48000;
    const offline = new OfflineAudioContext(1, rate, rate);
    const tone = new OscillatorNode(offline, { frequency: pitch });
    tone.connect(offline.destination);
    tone.start();
    const samples = (await offline.startRendering()).getChannelData(0).map((value) => value * 16000);
    const header = new DataView(new ArrayBuffer(44));
    const fields: [at: number, value: number][] = [
      [0, 0x46464952], // "RIFF"
      [4, 36 + rate * 2],
      [8, 0x45564157], // "WAVE"
      [12, 0x20746d66], // "fmt "
      [16, 16],
      [20, 0x10001], // PCM, one channel
      [24, rate],
      [28, rate * 2],
      [32, 0x100002], // two bytes, sixteen bits a sample
      [36, 0x61746164], // "data"
      [40, rate * 2],
    ];
    for (const [at, value] of fields) header.setUint32(at, value, true);
    offerFile("/tune.wav", new Blob([header, Int16Array.from(samples)], { type: "audio/wav" }));
    await Agora.startAudioMixing("/tune.wav");
  },

  /** Whether a tone of this pitch arrives now, well above all other sounds. */
  hears(pitch: number): boolean {
    const analyser = ears();
    if (!analyser) return false;
    const levels = new Float32Array(analyser.frequencyBinCount);
    analyser.getFloatFrequencyData(levels);
    return (levels[Math.round((pitch * analyser.fftSize) / context.sampleRate)] ?? -200) > -60;
  },

  /** Whether any voice arrives now. */
  get loud(): boolean {
    const wave = new Float32Array(8192);
    ears()?.getFloatTimeDomainData(wave);
    return wave.some((value) => Math.abs(value) > 0.02);
  },
};
Object.assign(window, { phone });
export type Phone = typeof phone;
