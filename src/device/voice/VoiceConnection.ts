/*
 * Exchanges JSON messages over a websocket and uses them to set up the peer connection. Once the
 * socket opens, `join` announces the user; an offer from the service is then answered, and the
 * owner receives the voices as one stream. The track to send may be set earlier, as it is kept
 * until there is a sender.
 */
import { soundLostCloseCode, type VoiceNotice, type VoiceRequest, type VoiceRole } from "../../../wire/voice";
import type { TransportOwner, VoiceTransport } from "./VoiceTransport";

/** Connects to our own voice service: a websocket for messages and a peer connection for sound. If either fails, both end. */
export class VoiceConnection implements VoiceTransport {
  readonly #owner: TransportOwner;
  readonly #socket: WebSocket;
  readonly #peer = new RTCPeerConnection({ bundlePolicy: "max-bundle" });
  #sender: RTCRtpSender | undefined;
  #track: MediaStreamTrack | undefined;
  /**
   * Set by `close`, so that the socket's later close event is not reported as a loss.
   */
  #closed = false;

  constructor(url: string, owner: TransportOwner) {
    this.#owner = owner;
    this.#socket = new WebSocket(url);
    this.#socket.onopen = () => this.join();
    this.#socket.onclose = () => this.#lose();
    this.#peer.onconnectionstatechange = () => {
      const { connectionState } = this.#peer;
      if (connectionState === "connected") owner.connected();
      else if (/disconnected|failed/.test(connectionState)) this.#lose();
    };
    this.#socket.onmessage = ({ data }) => {
      if (this.#closed) return;
      const notice: VoiceNotice = JSON.parse(data);
      owner.notice(notice);
      if (notice.offer) this.#answer(notice.offer).catch(() => this.#lose());
    };
  }

  async #answer(sdp: string) {
    await this.#peer.setRemoteDescription({ type: "offer", sdp });
    // The first line of the offer carries the microphone, the others voices: four lines give three
    // voices.
    const [microphone, ...lines] = this.#peer.getTransceivers();
    if (!microphone) throw new Error("An offer without a line for the microphone");
    microphone.direction = "sendonly";
    await this.#peer.setLocalDescription();
    // The user may have left during the negotiation; his voices must not start then.
    if (this.#closed) return;
    this.#send({ answer: this.#peer.localDescription?.sdp });
    this.#sender = microphone.sender;
    // Sends the track that `speak` got before there was a sender.
    this.speak(this.#track);
    this.#owner.handleVoices(new MediaStream(lines.map((line) => line.receiver.track)));
  }

  join() {
    // Without a channel to join, the open socket just waits until the owner calls this again.
    const entry = this.#owner.join();
    if (entry) this.#send({ join: entry });
  }

  setRole(role: VoiceRole) {
    this.#send({ role });
  }

  speak(track: MediaStreamTrack | undefined) {
    this.#track = track;
    void this.#sender?.replaceTrack(track ?? null);
  }

  #send(request: { [Field in keyof VoiceRequest]: VoiceRequest[Field] | undefined }) {
    // A role set before the socket opens is dropped here, but `join` then sends the owner's
    // current entry.
    if (this.#socket.readyState === WebSocket.OPEN) this.#socket.send(JSON.stringify(request));
  }

  #lose() {
    if (this.#closed) return;
    this.close(soundLostCloseCode);
    this.#owner.lost();
  }

  close(code?: number) {
    this.#closed = true;
    this.#socket.close(code);
    this.#peer.close();
  }
}
