import { deployment } from "../base/deployment";
import { Session } from "../base/session/Session";
import { Agora } from "./Agora";

export interface VoiceChannel {
  name: string;
  token: string;
  /** 0 for a call, where everybody speaks; 1 where many listen and few speak. */
  profile: 0 | 1;
  /** Out of the loudspeaker, not at the ear. */
  isLoud: boolean;
  /** What else this channel asks of the engine. */
  prepare?(): Promise<unknown>[];
}

/** Starts the engine and goes into a channel, silent. It takes its orders in turn, so only the last one is waited for. */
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
