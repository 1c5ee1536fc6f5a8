import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/questions";
import { getManager } from "../../../base/managers";
import { pickFile } from "../../../device/pickFile";
import { Attempt } from "../../../kit/loading/Attempt";
import type { Loaded } from "../../../kit/loading/Loaded";
import { VideoUpload } from "../../../kit/upload/VideoUpload";
import { deleteVideo, type Profile } from "../profileApi";
import { R } from "../R";
import { wants } from "../wants";

export class VideosModel {
  readonly #profile: Loaded<Profile>;
  readonly upload = new Attempt(async () => {
    const video = await pickFile("video/*");
    // the uploader tells how it goes, and the user may go on meanwhile
    if (video) void VideoUpload.add(video).then(() => this.#profile.refresh());
  });
  readonly remove = new Attempt((vid: Serial) => this.#remove(vid));

  constructor(
    profile: Loaded<Profile>,
    readonly isOwn: boolean,
  ) {
    this.#profile = profile;
    makeAutoObservable(this, { upload: false, remove: false, isOwn: false }, { autoBind: true });
  }

  get videos() {
    return this.#profile.value?.videos ?? [];
  }

  play(at: number) {
    const { name = "", icon = "" } = this.#profile.value ?? {};
    return getManager("video").playVideo(
      this.videos.map((video) => ({ ...video, name, icon })),
      at,
    );
  }

  async #remove(vid: Serial) {
    if (await wants(R.string("delete_video"))) await deleteVideo(vid).finally(() => this.#profile.refresh());
  }
}
