import {
  createClient,
  createCustomAudioTrack,
  disableLogUpload,
  type IAgoraRTCClient,
  type IAgoraRTCRemoteUser,
  type ILocalAudioTrack,
  type IRemoteAudioTrack,
  setLogLevel,
} from "agora-rtc-sdk-ng/esm";
import type { VoiceRefusal, VoiceRole } from "../../../wire/voice";
import type { TransportOwner, VoiceTransport } from "./VoiceTransport";

setLogLevel(3); // only errors
disableLogUpload();

/** Why the provider puts a user out, or does not let him in. Other reasons are lost connections. */
const refusals: Record<string, VoiceRefusal> = {
  TOKEN_EXPIRE: "token",
  CAN_NOT_GET_GATEWAY_SERVER: "token", // the token is invalid
  INVALID_PARAMS: "token", // the SDK itself refuses the channel's name
  UID_BANNED: "removed",
  IP_BANNED: "removed",
  CHANNEL_BANNED: "removed",
};

/** The SDK's wrapper of each sent track. Kept as long as the track, because closing a wrapper also stops the microphone. */
const wrappers = new Map<MediaStreamTrack, ILocalAudioTrack>();

function wrap(track: MediaStreamTrack) {
  const wrapper = wrappers.get(track) ?? createCustomAudioTrack({ mediaStreamTrack: track, encoderConfig: "music_standard" });
  wrappers.set(track, wrapper);
  return wrapper;
}

function closeEnded(sent?: ILocalAudioTrack) {
  for (const [track, wrapper] of wrappers)
    if (track.readyState === "ended" && wrapper !== sent) {
      wrapper.close();
      wrappers.delete(track);
    }
}

/** Converts the SDK's logarithmic level, from 0 to 1, to the volumes of phones, from 0 to 255. */
const volumeOf = (level: number) => Math.round(Math.min(255, Math.max(0, 400 * level - 145)));

/** Connects to the voice provider, where browsers and phone apps hear each other. The SDK reconnects by itself. */
export class AgoraTransport implements VoiceTransport {
  readonly #appId: string;
  readonly #owner: TransportOwner;
  #client: IAgoraRTCClient | undefined;
  #uid = 0;
  #role: VoiceRole = 2;
  #track: MediaStreamTrack | undefined;
  #sent: ILocalAudioTrack | undefined;
  #updates = Promise.resolve();
  #hasSound = false;
  #isConnected = false;
  readonly #voices = new Map<unknown, IRemoteAudioTrack>();
  #late: ReturnType<typeof setTimeout> | undefined;
  #listening: ReturnType<typeof setInterval> | undefined;
  #isQuiet = true;

  constructor(appId: string, owner: TransportOwner) {
    this.#appId = appId;
    this.#owner = owner;
    this.join();
  }

  join() {
    const entry = this.#owner.join();
    if (!entry) return;
    const client = createClient({ mode: this.#owner.isCall() ? "rtc" : "live", codec: "vp8" });
    this.#client = client;
    this.#uid = entry.uid;
    this.#role = entry.role;
    this.#follow(client);
    this.#late = setTimeout(() => this.#owner.interrupted(), 10_000); // offline, the SDK keeps trying without an event
    this.#updates = client.join(this.#appId, entry.channel, entry.token || null, entry.uid).then(
      () => this.#send(),
      ({ code }) => this.#end(`${code}`),
    );
    this.#listening = setInterval(() => this.#tellVolumes(), 500);
  }

  #follow(client: IAgoraRTCClient) {
    client.on("connection-state-change", (state, before, reason) => {
      if (state !== "DISCONNECTED") this.#tellState();
      else if (reason || before !== "CONNECTING") this.#end(`${reason}`); // a refused `join()` fails next, and tells the reason
    });
    client.on("peerconnection-state-change", (state) => {
      if (state === "closed") return; // another event follows with the reason
      this.#hasSound = state === "connected";
      this.#tellState();
    });
    client.on("user-joined", ({ uid }) => this.#isConnected && this.#owner.notice({ userJoined: Number(uid) }));
    client.on("user-left", ({ uid }) => this.#owner.notice({ userOffline: Number(uid) }));
    client.on("user-published", (user, kind) => {
      if (kind === "audio") this.#hear(client, user).catch((error) => console.warn("A voice is missing", error));
    });
    client.on("user-unpublished", ({ uid }, kind) => kind === "audio" && this.#voices.delete(uid) && this.#play());
  }

  async #hear(client: IAgoraRTCClient, user: IAgoraRTCRemoteUser) {
    const voice = await client.subscribe(user, "audio");
    if (!this.#client || !user.hasAudio) return;
    this.#voices.set(user.uid, voice);
    voice.on("track-updated", () => queueMicrotask(() => this.#play())); // the event comes before the change
    this.#play();
  }

  /** Tells when sound is connected, and only then who else is there, because a call begins when its users can talk. */
  #tellState() {
    const isConnected = this.#hasSound && this.#client?.connectionState === "CONNECTED";
    if (isConnected === this.#isConnected) return;
    this.#isConnected = isConnected;
    clearTimeout(this.#late);
    if (!isConnected) return this.#owner.interrupted();
    this.#owner.connected();
    this.#owner.notice({ others: this.#client?.remoteUsers.map(({ uid }) => Number(uid)) ?? [] });
    this.#update();
  }

  /** Hands over all voices. The SDK could play them, too, but swallows the user's next tap if the browser blocks sound. */
  #play() {
    const tracks = [...this.#voices.values()].map((voice) => voice.getMediaStreamTrack());
    if (this.#client) this.#owner.handleVoices(new MediaStream(tracks));
  }

  #tellVolumes() {
    const volumes = [[this.#uid, this.#sent] as const, ...this.#voices]
      .map(([uid, voice]): [number, number] => [Number(uid), volumeOf(voice?.getVolumeLevel() ?? 0)])
      .filter(([, volume]) => volume > 0);
    if (volumes.length || !this.#isQuiet) this.#owner.notice({ volumes });
    this.#isQuiet = !volumes.length;
  }

  setRole(role: VoiceRole) {
    this.#role = role;
    this.#update();
  }

  speak(track: MediaStreamTrack | undefined) {
    this.#track = track;
    this.#update();
  }

  /** Brings the role and the sent track up to date, one change after the other. */
  #update() {
    this.#updates = this.#updates.then(() => this.#send()).catch((error) => console.warn("The voice is not sent", error));
  }

  async #send() {
    const client = this.#client;
    if (client?.connectionState !== "CONNECTED") return; // called again once the client is connected
    const role = client.mode === "rtc" || this.#role === 1 ? "host" : "audience";
    const track = this.#track && role === "host" ? wrap(this.#track) : undefined;
    if (this.#sent && this.#sent !== track) {
      await client.unpublish(this.#sent); // before the role changes, as listeners may send nothing
      this.#sent = undefined;
    }
    if (client.mode === "live" && client.role !== role) await client.setClientRole(role);
    if (track && !this.#sent) {
      await client.publish(track);
      this.#sent = track;
    }
    closeEnded(this.#sent);
  }

  #end(reason: string) {
    if (!this.#client) return;
    this.close();
    const error = refusals[reason];
    if (error) this.#owner.notice({ error });
    else this.#owner.lost();
  }

  close() {
    const client = this.#client;
    this.#client = undefined;
    clearTimeout(this.#late);
    clearInterval(this.#listening);
    client?.removeAllListeners();
    client
      ?.leave()
      .finally(() => closeEnded())
      .catch(console.warn);
  }
}
