/*
 * Backs the videos of a profile page: it lists, plays, adds and deletes them. The profile query is
 * the single source of the list, and no copy is kept here. Both a finished upload and a deletion
 * therefore end by refreshing that query, from which the getter then yields the new list.
 */
import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { pickFile } from "../../../device/pickFile";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { Query } from "../../../kit/loading/Query";
import { VideoUpload } from "../../../kit/upload/VideoUpload";
import { confirmAction } from "../confirmAction";
import { deleteVideo, type Profile } from "../profileApi";
import { R } from "../R";

export class VideosModel {
  readonly #profile: Query<Profile>;
  readonly upload = new AsyncAction(async () => {
    const video = await pickFile("video/*");
    // not awaited, because the uploader shows its own progress and the user may leave meanwhile
    if (video) void VideoUpload.add(video).then(() => this.#profile.refresh());
  });
  readonly remove = new AsyncAction((vid: Serial) => this.#remove(vid));

  constructor(
    profile: Query<Profile>,
    readonly isOwn: boolean,
  ) {
    this.#profile = profile;
    makeAutoObservable(this, { upload: false, remove: false, isOwn: false }, { autoBind: true });
  }

  get videos() {
    return this.#profile.value?.videos ?? [];
  }

  play(at: number) {
    // The player wants the owner's name and icon with each video, so they are copied into every
    // entry.
    const { name = "", icon = "" } = this.#profile.value ?? {};
    return getManager("video").playVideo(
      this.videos.map((video) => ({ ...video, name, icon })),
      at,
    );
  }

  async #remove(vid: Serial) {
    // The refresh also follows a failed deletion, whose error still reaches the action.
    if (await confirmAction(R.string("delete_video"))) await deleteVideo(vid).finally(() => this.#profile.refresh());
  }
}
