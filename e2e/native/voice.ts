import { addressOf } from "./files";
import { handleChannel } from "./handleChannel";

/** The voice engine without a provider behind it: the user is alone in each channel. */
export function voice() {
  // Stored for a reload of the page, because in a phone app the voice engine keeps running then.
  const stay = (isIn: boolean) => sessionStorage.setItem("voice", isIn ? "in" : "");
  let isMute = true;
  let telling = 0;
  let music: HTMLAudioElement | undefined;
  const done = () => "0";
  const yes = () => true;
  const engine = handleChannel("agora", {
    startEngineWithAppId: yes,
    enableWebSdkInteroperability: yes,
    setChannelProfile: done,
    setClientRole: done,
    setAudioProfile: done,
    setHighQualityAudioParameters: done,
    enableAudio: done,
    disableVideo: done,
    muteAllRemoteVideoStreams: done,
    setDefaultAudioRouteToSpeakerphone: done,
    setEnableSpeakerphone: done,
    setKeepScreenOn: yes,
    enableAudioVolumeIndication({ interval }) {
      clearInterval(telling);
      const hear = () =>
        engine.tell({ type: "onAudioVolumeIndication", message: { speakers: [{ uid: 0, volume: isMute ? 0 : 120 }] } });
      telling = window.setInterval(hear, interval);
      return "0";
    },
    muteLocalAudioStream(on) {
      isMute = on;
      return "0";
    },
    joinChannel() {
      if (sessionStorage.getItem("voice")) return "-17"; // already in a channel
      stay(true);
      setTimeout(() => engine.tell({ type: "onJoinChannelSuccess", message: null }), 100);
      return "0";
    },
    leaveChannel() {
      stay(false);
      setTimeout(() => engine.tell({ type: "onLeaveChannel", message: null }));
      return "0";
    },
    destroy() {
      stay(false);
      clearInterval(telling);
      music?.pause();
      music = undefined;
      return true;
    },
    async startAudioMixing({ filePath, cycle }) {
      music?.pause();
      music = new Audio(await addressOf(filePath));
      music.loop = cycle === -1;
      await music.play();
      return "0";
    },
    pauseAudioMixing: () => music?.pause() ?? "0",
    resumeAudioMixing: async () => (await music?.play()) ?? "0",
    stopAudioMixing() {
      music?.pause();
      music = undefined;
      return "0";
    },
    adjustAudioMixingVolume: (percent) => music && Object.assign(music, { volume: percent / 100 }) && "0",
    setAudioMixingPosition: (ms) => music && Object.assign(music, { currentTime: ms / 1000 }) && "0",
    getAudioMixingDuration: () => music && `${Math.floor((music.duration || 0) * 1000)}`,
    getAudioMixingCurrentPosition: () => music && `${Math.floor(music.currentTime * 1000)}`,
    getPermissionStatus: () => 3,
    requestPermission: yes,
  });
  return engine;
}
