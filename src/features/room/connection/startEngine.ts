/*
 * Sets up the voice engine with the room's audio profile and scenario, then joins the channel
 * named by the room's id as the session's user, as a listener at first.
 */
import { deployment } from "../../../base/deployment";
import { Session } from "../../../base/Session";
import { Agora } from "../../../link/Agora";
import type { ChatRoomData } from "../session/ChatRoomData";

/** The engine takes its orders in turn, so only the last one is waited for. */
export async function startEngine(token: string, { rid, audioProfile, audioScenario }: ChatRoomData) {
  const orders = [
    Agora.startEngineWithAppId(deployment.voiceAppId),
    Agora.enableWebSdkInteroperability(true),
    Agora.setChannelProfile(1), // many listen, few speak
    Agora.setHighQualityAudioParameters(true, true, true),
    Agora.disableVideo(),
    Agora.muteAllRemoteVideoStreams(true),
    Agora.setClientRole(2),
    Agora.enableAudioVolumeIndication(500, 3),
    Agora.setAudioProfile(audioProfile, audioScenario),
    Agora.enableAudio(),
    Agora.setDefaultAudioRouteToSpeakerphone(true),
  ];
  // A refused order is only logged and joining goes on, whereas a failure of joinChannel rejects
  // for the caller.
  for (const order of orders) order.catch((error) => console.warn("The voice engine refuses", error));
  await Agora.joinChannel(token, `${rid}`, Session.uid);
}
