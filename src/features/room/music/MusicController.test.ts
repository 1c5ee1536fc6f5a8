import { observable, runInAction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { registerNative } from "../../../device/channel";
import { downloadFile } from "../../../device/downloadFile";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { DownloadManger } from "./DownloadManger";
import { MusicController } from "./MusicController";
import { findSong, loadSongFile } from "./songs";

const voice = vi.hoisted(() => ({ clientRole: 1, hasEngine: true }));
vi.mock("../session", () => ({ ChatRoomData: { instance: { voice: observable(voice) } } }));
vi.mock("../../../link/Agora", async (load) => {
  const { Agora } = await load<typeof import("../../../link/Agora")>();
  return { Agora: Object.fromEntries(Object.keys(Agora).map((order) => [order, vi.fn(async () => "0")])) };
});
vi.mock("../../../kit/dialogs/Toast");
vi.mock("./songs");
vi.mock("./musicApi");
vi.mock("../../../device/downloadFile");
registerNative("default_method_channel", {
  methods: { writeFile: async ({ file }: { file: Blob }) => `/real${await file.text()}` },
});

const { ChatRoomData } = await import("../session");
const setVoice = (facts: Partial<typeof voice>) => runInAction(() => Object.assign(ChatRoomData.instance?.voice ?? {}, facts));
const sit = (clientRole: 1 | 2) => setVoice({ clientRole });

beforeEach(async () => {
  await MusicController.stop();
  vi.clearAllMocks();
  vi.mocked(loadSongFile).mockImplementation(async ({ path }) => new Blob([path]));
  vi.mocked(findSong).mockImplementation(async (id) => ({ id, type: "local", name: `${id}`, path: `/${id}` }));
  vi.mocked(Agora.getAudioMixingDuration).mockResolvedValue(200_000);
  vi.mocked(Agora.getAudioMixingCurrentPosition).mockResolvedValue(0);
  setVoice({ clientRole: 1, hasEngine: true });
});

test("after several taps the last song plays, with the chosen volume and from the chosen position", async () => {
  MusicController.setVolume(0);
  await Promise.all([MusicController.play(1), MusicController.play(2)]);
  expect(vi.mocked(Agora.startAudioMixing).mock.calls).toEqual([
    ["/real/1", false],
    ["/real/2", false],
  ]);
  expect(MusicController.song?.id).toBe(2);
  expect(Agora.adjustAudioMixingVolume).toHaveBeenLastCalledWith(0);
  await MusicController.seek(0.5);
  expect(Agora.setAudioMixingPosition).toHaveBeenCalledWith(100_000);
});

test("a song that arrives late does not replace one that was chosen since", async () => {
  const found = (id: number) => ({ id, hash: "", name: `${id}` });
  let arrive = () => {};
  vi.mocked(downloadFile).mockImplementationOnce(() => new Promise((done) => (arrive = done)));
  const late = DownloadManger.instance.add(found(1));
  await MusicController.play(2);
  arrive();
  await late;
  expect(MusicController.song?.id).toBe(2);
  await DownloadManger.instance.add(found(3));
  expect(MusicController.song?.id).toBe(3);
});

test.each([
  ["in a call", () => setVoice({ hasEngine: false })],
  ["in another room", () => Object.assign(ChatRoomData, { instance: { voice: observable(voice) } })],
])("a song that was chosen for a room does not play %s", async (_, goOn) => {
  vi.mocked(downloadFile).mockImplementationOnce(async () => void goOn());
  await DownloadManger.instance.add({ id: 1, hash: "", name: "1" });
  expect([vi.mocked(Agora.startAudioMixing).mock.calls, vi.mocked(Toast.show).mock.calls]).toEqual([[], []]);
});

test("the button pauses, resumes, and starts the song again after the engine has ended", async () => {
  await MusicController.play(1);
  await Promise.all([MusicController.toggle.run(undefined), MusicController.toggle.run(undefined)]);
  expect(Agora.pauseAudioMixing).toHaveBeenCalledOnce();
  expect(MusicController.isPlaying).toBe(false);
  await MusicController.toggle.run(undefined);
  expect(MusicController.isPlaying).toBe(true);
  vi.mocked(Agora.getAudioMixingDuration).mockResolvedValue(0);
  await MusicController.toggle.run(undefined);
  expect(Agora.startAudioMixing).toHaveBeenCalledTimes(2);
});

test("without a seat no song plays, because nobody would hear it", async () => {
  await MusicController.play(1);
  sit(2);
  expect(Agora.pauseAudioMixing).toHaveBeenCalledOnce();
  await MusicController.play(2);
  expect(Agora.startAudioMixing).toHaveBeenCalledOnce();
  await MusicController.toggle.run(undefined);
  expect(vi.mocked(Toast.show).mock.calls).toEqual([["上麦后才能给大家放音乐"], ["上麦后才能给大家放音乐"]]);
  sit(1);
  await MusicController.toggle.run(undefined);
  expect(MusicController.isPlaying).toBe(true);
  sit(2);
  expect(MusicController.isPlaying).toBe(false);
});

test("a song that is missing or cannot be played shows why", async () => {
  vi.mocked(findSong).mockResolvedValueOnce(undefined);
  await MusicController.play(1);
  vi.mocked(loadSongFile).mockResolvedValueOnce(undefined);
  await MusicController.play(1);
  vi.mocked(Agora.startAudioMixing).mockRejectedValueOnce(new Error("No sound in it"));
  await MusicController.play(1);
  await MusicController.toggle.run(undefined);
  expect(vi.mocked(Toast.show).mock.calls.map(([text]) => text)).toEqual([
    "错误的参数，无法播放",
    "该音乐文件已经不存在，无法播放",
    "这个文件无法播放",
    "没有音乐可以播放的",
  ]);
  expect(Agora.stopAudioMixing).toHaveBeenCalledOnce();
});
