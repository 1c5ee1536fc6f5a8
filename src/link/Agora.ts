import { toBool, toObject, toText } from "../base/read";
import { type ChannelCall, EventChannel, MethodChannel, type MethodName } from "../device/channel";
import { type Permission, type PermissionStatus, toPermissionStatus } from "./Permissions";

const channel = new MethodChannel("agora");
const events = new EventChannel("agora.message");

type Method = MethodName<"agora">;
const order = async <Name extends Method>(...call: ChannelCall<"agora", Name>) => toText(await channel.invokeMethod(...call));
const wish = async <Name extends Method>(...call: ChannelCall<"agora", Name>) => toBool(await channel.invokeMethod(...call));

/** Asks for a time in milliseconds: 0 while no music plays, -1 if the engine does not tell it. */
async function time(method: "getAudioMixingDuration" | "getAudioMixingCurrentPosition"): Promise<number> {
  const answer = await channel.invokeMethod(method);
  if (answer == null) return -1;
  if (!/^-?\d+$/.test(`${answer}`)) throw new Error(`${method}: ${answer} is no number`);
  return Number(answer);
}

/** The voice engine. Calls run in their order, so a caller may make many and wait only for the last. */
export const Agora = {
  startEngineWithAppId: (appId: string) => wish("startEngineWithAppId", appId),
  enableWebSdkInteroperability: (on: boolean) => wish("enableWebSdkInteroperability", on),
  /** 0: a call, where everyone may speak. 1: a room, where the role decides. */
  setChannelProfile: (profile: number) => order("setChannelProfile", profile),
  /** 1: speaks. 2: only listens. */
  setClientRole: (role: 1 | 2) => order("setClientRole", role),
  setAudioProfile: (profile: number, scenario: number) => order("setAudioProfile", { profile, scenario }),
  setHighQualityAudioParameters: (fullband: boolean, stereo: boolean, fullBitrate: boolean) =>
    order("setHighQualityAudioParameters", { fullband, stereo, fullBitrate }),
  enableAudio: () => order("enableAudio"),
  disableVideo: () => order("disableVideo"),
  muteAllRemoteVideoStreams: (on: boolean) => order("muteAllRemoteVideoStreams", on),
  enableAudioVolumeIndication: (interval: number, smooth: number) => order("enableAudioVolumeIndication", { interval, smooth }),
  setDefaultAudioRouteToSpeakerphone: (on: boolean) => order("setDefaultAudioRouteToSpeakerphone", on),
  setEnableSpeakerphone: (on: boolean) => order("setEnableSpeakerphone", on),
  muteLocalAudioStream: (on: boolean) => order("muteLocalAudioStream", on),
  joinChannel: (channelKey: string, channelName: string, uid: number, info = "") =>
    order("joinChannel", { channelKey, channelName, uid, info }),
  leaveChannel: () => order("leaveChannel"),
  destroy: () => wish("destroy"),
  setKeepScreenOn: (on: boolean) => wish("setKeepScreenOn", on),

  /** `loopback`: only this phone plays it. `replace`: sent instead of the microphone. `cycle`: how often, or -1 without end. */
  startAudioMixing: (filePath: string, loopback = false, replace = false, cycle = -1) =>
    order("startAudioMixing", { filePath, loopback, replace, cycle }),
  pauseAudioMixing: () => order("pauseAudioMixing"),
  resumeAudioMixing: () => order("resumeAudioMixing"),
  stopAudioMixing: () => order("stopAudioMixing"),
  adjustAudioMixingVolume: (percent: number) => order("adjustAudioMixingVolume", percent),
  setAudioMixingPosition: (ms: number) => order("setAudioMixingPosition", ms),
  getAudioMixingDuration: () => time("getAudioMixingDuration"),
  getAudioMixingCurrentPosition: () => time("getAudioMixingCurrentPosition"),

  async getPermissionStatus(permission: Permission): Promise<PermissionStatus> {
    const status = toPermissionStatus(await channel.invokeMethod("getPermissionStatus", { permission }));
    return status === "deniedNeverAsk" ? "notDetermined" : status;
  },
  requestPermission: (permission: Permission) => wish("requestPermission", { permission }),

  /** Listens to all events until `life` ends. `type`: the name of the engine's callback. `message`: its data. */
  onMessageReceived: (listener: (event: { type: string; message: unknown }) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { type, message } = toObject(event);
      listener({ type: toText(type), message });
    }, life),
};
