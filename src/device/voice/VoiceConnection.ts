import { lostLine, type VoiceNotice, type VoiceRequest } from "../../../wire/voice";

interface Owner {
  /** The request to join, made when the connection opens, as the role may change until then. Undefined without a channel. */
  join(): VoiceRequest["join"];
  /** Gets the sender for the microphone's track. */
  speak(microphone: RTCRtpSender): void;
  handleVoices(voices: MediaStream): void;
  notice(notice: VoiceNotice): void;
  /** Sound is connected. Behind a firewall this may never happen. */
  connected(): void;
  lost(): void;
}

/** A websocket for messages and a peer connection for sound. If either fails, both end. */
export class VoiceConnection {
  readonly #owner: Owner;
  readonly #socket: WebSocket;
  readonly #peer = new RTCPeerConnection({ bundlePolicy: "max-bundle" });
  #closed = false;

  constructor(url: string, owner: Owner) {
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
    const [microphone, ...lines] = this.#peer.getTransceivers();
    if (!microphone) throw new Error("An offer without a line for the microphone");
    microphone.direction = "sendonly";
    await this.#peer.setLocalDescription();
    if (this.#closed) return;
    this.send({ answer: this.#peer.localDescription?.sdp });
    this.#owner.speak(microphone.sender);
    this.#owner.handleVoices(new MediaStream(lines.map((line) => line.receiver.track)));
  }

  join() {
    const entry = this.#owner.join();
    if (entry) this.send({ join: entry });
  }

  send(request: { [Field in keyof VoiceRequest]: VoiceRequest[Field] | undefined }) {
    if (this.#socket.readyState === WebSocket.OPEN) this.#socket.send(JSON.stringify(request));
  }

  #lose() {
    if (this.#closed) return;
    this.close(lostLine);
    this.#owner.lost();
  }

  close(code?: number) {
    this.#closed = true;
    this.#socket.close(code);
    this.#peer.close();
  }
}
