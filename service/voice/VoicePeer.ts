import {
  type MediaStreamTrack,
  RTCPeerConnection,
  RTCRtpCodecParameters,
  RTCRtpHeaderExtensionParameters,
  type RTCRtpSender,
  RtpHeader,
  RtpPacket,
} from "werift";
import type { WebSocket } from "ws";
import type { VoiceNotice, VoiceRefusal, VoiceRequest, VoiceRole } from "../../wire/voice";
import { ListenerTracks, maxAudibleVoices } from "./ListenerTracks";
import { takeRelayAllowance } from "./takeRelayAllowance";
import type { VoicePacket } from "./VoiceTrack";
import { withoutAddresses } from "./withoutAddresses";

const opus = new RTCRtpCodecParameters({
  mimeType: "audio/opus",
  clockRate: 48000,
  channels: 2,
  payloadType: 111,
  parameters: "minptime=10;useinbandfec=1;usedtx=1;maxaveragebitrate=40000",
});
const level = new RTCRtpHeaderExtensionParameters({ uri: "urn:ietf:params:rtp-hdrext:ssrc-audio-level" });

/** A user in a voice channel, with a websocket and a peer connection. Created again for each join. */
export class VoicePeer {
  readonly uid: number;
  role: VoiceRole;
  /** Whether the user's audio connection works. Until then others do not see him, as a firewall may never let him connect. */
  isConnected = false;
  readonly #socket: WebSocket;
  readonly #peer = new RTCPeerConnection({
    iceServers: [],
    iceUseIpv6: false,
    iceUseTcp: true, // for networks that block UDP
    iceAdditionalHostAddresses: ["127.0.0.1"],
    bundlePolicy: "max-bundle",
    codecs: { audio: [opus] },
    headerExtensions: { audio: [level] },
  });
  readonly #ears = new ListenerTracks();
  #lines: RTCRtpSender[] = [];

  constructor(socket: WebSocket, { uid, role }: NonNullable<VoiceRequest["join"]>) {
    this.uid = uid;
    this.role = role;
    this.#socket = socket;
  }

  /** Creates the service's SDP offer. `onSound` gets what this user says. */
  async offer(onConnected: () => void, onSound: (source: object, sound: VoicePacket) => void): Promise<string> {
    this.#peer.connectionStateChange.subscribe((state) => {
      if (state !== "connected" || this.isConnected) return;
      this.isConnected = true;
      onConnected();
    });
    const microphone = this.#peer.addTransceiver("audio", { direction: "recvonly" });
    microphone.onTrack.subscribe((track: MediaStreamTrack) => {
      track.onReceiveRtp.subscribe(({ header, payload }) => {
        if (!takeRelayAllowance(this.uid, payload)) return;
        const quiet = (header.extensions[0]?.payload[0] ?? 127) & 127; // decibels below the maximum
        const { sequenceNumber, timestamp } = header;
        onSound(track, { payload, sequenceNumber, timestamp, volume: Math.max(0, 255 - 4 * quiet) });
      });
    });
    this.#lines = Array.from(
      { length: maxAudibleVoices },
      () => this.#peer.addTransceiver("audio", { direction: "sendonly" }).sender,
    );
    // without this the library contacts a public STUN server at each join, although none is configured
    for (const { connection } of this.#peer.iceTransports) Object.assign(connection, { stunServer: undefined });
    await this.#peer.setLocalDescription(await this.#peer.createOffer());
    return this.#peer.localDescription?.sdp ?? "";
  }

  /**
   * Accepts the client's SDP answer without its ICE candidates, which could direct packets at others. The client's first packet
   * shows its address.
   */
  answer(sdp: string) {
    return this.#peer.setRemoteDescription({ type: "answer", sdp: withoutAddresses(sdp) });
  }

  hear(uid: number, source: object, sound: VoicePacket) {
    const { track, numbers } = this.#ears.hear(uid, source, sound);
    void this.#lines[track]?.sendRtp(new RtpPacket(new RtpHeader(numbers), sound.payload));
  }

  tell(notice: VoiceNotice) {
    this.#socket.send(JSON.stringify(notice));
  }

  end(why?: VoiceRefusal) {
    if (why) this.tell({ error: why });
    this.#socket.close();
    void this.#peer.close();
  }
}
