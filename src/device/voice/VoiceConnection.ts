import { lostLine, type VoiceNotice, type VoiceRequest } from "../../../wire/voice";

interface Owner {
  /** The first word on the line, asked for when it is open: roles change meanwhile. Nothing while nobody knows where to. */
  join(): VoiceRequest["join"];
  /** Where this person's sound goes in. */
  speak(microphone: RTCRtpSender): void;
  handleVoices(voices: MediaStream): void;
  notice(notice: VoiceNotice): void;
  /** Sound flows. Behind a firewall that may never be. */
  connected(): void;
  lost(): void;
}

/** One connection to the service: a websocket for words, a peer connection for sound. When either fails, both end. */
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
