/*
 * Lets the app use a voice engine in the browser through the same channels as the native SDK.
 * `startEngineWithAppId` loads the engine and its transport, and calls wrapped in `order` wait for
 * that shared promise. The engine's events go back through `tell` to the listeners of
 * "agora.message". Playback, room and microphone calls need a started engine; the queries about
 * music and permissions, and the settings that are merely accepted, do not.
 */
import { PlatformException, registerNative } from "./channel";
import { createListeners } from "./createListeners";
import { takeFile } from "./files";
import { keepScreenOn } from "./keepScreenOn";
import { permissionOf, requestPermission } from "./permissions";
import type { MusicOptions } from "./voice/MusicOutput";
import type { VoiceEngine } from "./voice/VoiceEngine";
import { VoiceOutput } from "./voice/VoiceOutput";
import type { CreateTransport } from "./voice/VoiceTransport";

const done = "0";

/** Registers the browser's voice engine behind the channels of the voice SDK. Its code loads at the first start. */
export function registerAgora(loadTransport: (appId: string) => Promise<CreateTransport>) {
  const { tell, listen } = createListeners();
  const voices = new VoiceOutput();
  // Holds the promise, not the engine, so that calls made during loading have something to wait
  // for. Undefined before a start, after `destroy` and after a failed start.
  let engine: Promise<VoiceEngine> | undefined;

  /** Runs calls in their order, also while the engine still loads. */
  const order =
    <Argument>(act: (engine: VoiceEngine, argument: Argument) => unknown) =>
    async (argument: Argument) => {
      // Checked at the moment of the call: without a start it fails at once, while during loading
      // it waits. Waiting calls resume in the order they came, but a later one does not wait for
      // an earlier one's result.
      if (!engine) throw new PlatformException("-7", "The voice engine has not been started");
      // Only null and undefined become "0"; a result of false or 0 is passed on. Pausing without
      // music therefore also answers "0".
      return (await act(await engine, argument)) ?? done;
    };
  const accept = () => done;

  registerNative("agora.message", { listen });
  registerNative("agora", {
    methods: {
      async startEngineWithAppId(appId: string) {
        // A second start shares the engine that is loaded or loading, and its `appId` is not used.
        engine ??= Promise.all([import("./voice/VoiceEngine"), loadTransport(appId)]).then(
          ([{ VoiceEngine }, createTransport]) =>
            new VoiceEngine(createTransport, (type, message) => tell({ type, message }), voices),
        );
        // Remembers this attempt, because `destroy` and another start may replace `engine` during
        // the wait. A late failure must not clear the newer one.
        const started = engine;
        await started.catch((error) => {
          if (engine === started) engine = undefined; // the next start fetches its code again
          throw error;
        });
        return true;
      },
      async destroy() {
        const old = engine;
        // Cleared before the wait, so that later calls are refused and a new start builds its own
        // engine instead of getting the one that is ending. An engine still loading is destroyed
        // once it is ready.
        engine = undefined;
        (await old)?.destroy();
        return true;
      },
      joinChannel: order((engine, { channelKey, channelName, uid }: { channelKey: string; channelName: string; uid: number }) =>
        engine.join(channelKey, channelName, uid),
      ),
      leaveChannel: order((engine) => engine.leave()),
      setChannelProfile: order((engine, profile: number) => engine.setProfile(profile)),
      setClientRole: order((engine, role: 1 | 2) => engine.setRole(role)),
      muteLocalAudioStream: order((engine, muted: boolean) => engine.mute(muted)),
      enableAudioVolumeIndication: order((engine, { interval }: { interval: number }) => {
        engine.volumes = interval > 0;
      }),

      startAudioMixing: order(async (engine, { filePath, ...options }: { filePath: string } & MusicOptions) => {
        const file = takeFile(filePath);
        if (!file) throw new PlatformException("-2", `There is no file ${filePath}`);
        return engine.startMusic(file, options);
      }),
      pauseAudioMixing: order((engine) => engine.music?.pause()),
      resumeAudioMixing: order((engine) => engine.music?.play()),
      stopAudioMixing: order((engine) => engine.stopMusic()),
      adjustAudioMixingVolume: order((engine, percent: number) => {
        engine.musicVolume = percent;
      }),
      setAudioMixingPosition: order((engine, ms: number) => {
        // Without music the position is dropped, and the call still answers "0".
        if (engine.music) engine.music.position = ms;
      }),
      // 0 if nothing plays, also after the engine has ended
      getAudioMixingDuration: async () => `${(await engine)?.music?.duration ?? 0}`,
      // Undefined without music or engine, unlike the duration, which is then "0".
      getAudioMixingCurrentPosition: async () => (await engine)?.music?.position.toString(),

      // the browser chooses quality and loudspeaker by itself, and this engine has no video
      enableWebSdkInteroperability: () => true,
      setAudioProfile: accept,
      setHighQualityAudioParameters: accept,
      enableAudio: accept,
      disableVideo: accept,
      muteAllRemoteVideoStreams: accept,
      setDefaultAudioRouteToSpeakerphone: accept,
      setEnableSpeakerphone: accept,

      setKeepScreenOn: keepScreenOn,
      getPermissionStatus: ({ permission }: { permission: string }) => permissionOf(permission),
      // Reduces the permission's state to a yes or no: only 3, granted, gives true.
      requestPermission: async ({ permission }: { permission: string }) => (await requestPermission(permission)) === 3,
    },
  });
}
