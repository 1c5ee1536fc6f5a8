import { deployment } from "../base/deployment";
import { Session } from "../base/session/Session";
import { Agora } from "./Agora";

export interface VoiceChannel {
  name: string;
  token: string;
  /** 0: a call, where everyone may speak. 1: many listen, and few speak. */
  profile: 0 | 1;
  /** Whether the sound comes from the loudspeaker, not from the earpiece. */
  isLoud: boolean;
  /** Further calls to the engine that this channel needs. */
  prepare?(): Promise<unknown>[];
}

/** Starts the engine and joins a channel, muted. Calls run in their order, so only the last one is awaited. */
export async function joinVoice({ name, token, profile, isLoud, prepare }: VoiceChannel) {
  const orders = [
    Agora.startEngineWithAppId(deployment.voiceAppId),
    Agora.muteLocalAudioStream(true),
    Agora.enableWebSdkInteroperability(true),
    Agora.setChannelProfile(profile),
    Agora.setHighQualityAudioParameters(true, true, true),
    Agora.disableVideo(),
    Agora.muteAllRemoteVideoStreams(true),
    ...(prepare?.() ?? []),
    Agora.enableAudio(),
    Agora.setDefaultAudioRouteToSpeakerphone(isLoud),
  ];
  for (const order of orders) order.catch((error) => console.warn("The voice engine refuses", error));
  await Agora.joinChannel(token, name, Session.uid);
}
