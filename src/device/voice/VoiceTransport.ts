import type { VoiceNotice, VoiceRequest, VoiceRole } from "../../../wire/voice";

/** Connects the voice engine to one channel: through our own voice service, or through the voice provider. */
export interface VoiceTransport {
  /** Joins the channel that the owner's `join` names. Does nothing if there is none yet. */
  join(): void;
  setRole(role: VoiceRole): void;
  /** Sends this track to the others, in place of the last one. */
  speak(track: MediaStreamTrack | undefined): void;
  close(): void;
}

export interface TransportOwner {
  /** Whether everyone in the channel may speak. Known when it joins. */
  isCall(): boolean;
  /** The request to join, made when the connection opens, as the role may change until then. Undefined without a channel. */
  join(): VoiceRequest["join"];
  handleVoices(voices: MediaStream): void;
  notice(notice: VoiceNotice): void;
  /** Sound is connected. Behind a firewall this may never happen. */
  connected(): void;
  /** Called when the sound is lost, while the transport reconnects by itself. */
  interrupted(): void;
  /** The transport has ended, and needs a new one. */
  lost(): void;
}

export type CreateTransport = (owner: TransportOwner) => VoiceTransport;
