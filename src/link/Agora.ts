import { EventChannel, MethodChannel } from "../device/channel";

const channel = new MethodChannel("agora");
const events = new EventChannel("agora.message");

export const AgoraError: Record<number, { message: string; level: 0 | 1 | 2 }> = {};

/** The voice engine behind its channel. */
export const Agora = {
  startEngineWithAppId: (appId: string) => channel.invokeMethod("startEngineWithAppId", appId),
  enableWebSdkInteroperability: (on: boolean) => channel.invokeMethod("enableWebSdkInteroperability", on),
  setChannelProfile: (profile: number) => channel.invokeMethod("setChannelProfile", profile),
  setHighQualityAudioParameters: (fullband: boolean, stereo: boolean, fullBitrate: boolean) =>
    channel.invokeMethod("setHighQualityAudioParameters", { fullband, stereo, fullBitrate }),
  disableVideo: () => channel.invokeMethod("disableVideo"),
  muteAllRemoteVideoStreams: (on: boolean) => channel.invokeMethod("muteAllRemoteVideoStreams", on),
  setClientRole: (role: number) => channel.invokeMethod("setClientRole", role),
  enableAudioVolumeIndication: (interval: number, smooth: number) =>
    channel.invokeMethod("enableAudioVolumeIndication", { interval, smooth }),
  setAudioProfile: (profile: number, scenario: number) => channel.invokeMethod("setAudioProfile", { profile, scenario }),
  enableAudio: () => channel.invokeMethod("enableAudio"),
  setDefaultAudioRouteToSpeakerphone: (on: boolean) => channel.invokeMethod("setDefaultAudioRouteToSpeakerphone", on),
  setEnableSpeakerphone: (on: boolean) => channel.invokeMethod("setEnableSpeakerphone", on),
  muteLocalAudioStream: (on: boolean) => channel.invokeMethod("muteLocalAudioStream", on),
  joinChannel: (channelKey: string, channelName: string, uid: number, info = "") =>
    channel.invokeMethod("joinChannel", { channelKey, channelName, uid, info }),
  leaveChannel: () => channel.invokeMethod("leaveChannel"),
  destroy: () => channel.invokeMethod("destroy"),
  getPermissionStatus: async (permission: string) => (await channel.invokeMethod("getPermissionStatus", { permission })) === 3,
  requestPermission: async (permission: string) => (await channel.invokeMethod("requestPermission", { permission })) === true,
  onMessageReceived: (hear: (event: unknown) => void, life: AbortSignal) => events.listen(hear, life),
};
