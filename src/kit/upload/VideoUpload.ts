import { clock } from "../../base/clock";
import { md5 } from "../../base/requests/md5";
import { sendFile } from "../../base/requests/sendFile";
import { Session } from "../../base/session/Session";
import { formatDate } from "../../base/words/times";
import { captureVideoFrame } from "../../device/captureVideoFrame";
import { stripVideoMetadata } from "../../device/stripVideoMetadata";
import { DropDownAlert } from "../dialogs/DropDownAlert";
import { showError, Toast } from "../dialogs/Toast";
import { R } from "./R";
import { loadUploadTarget } from "./videoApi";

/** Id of an upload. The same video gets the same one within a minute. */
const nameOf = ({ size, lastModified, name }: File) => md5([size, lastModified, name, formatDate(clock.unix)].join("."));

export const VideoUpload = {
  /**
   * Uploads a video and shows the progress. Continues after a logout,
   * but then shows nothing, as another user may have logged in.
   */
  async add(video: File) {
    const { uid } = Session;
    const file = await stripVideoMetadata(video).catch(() => undefined);
    if (uid !== Session.uid) return;
    if (!file) return Toast.show(R.string("read_file_eeror_retry"));
    try {
      const { host, fields } = await loadUploadTarget(nameOf(video));
      const started = R.string("uploading_video_dont_shutdown_phone");
      Toast.show(started);
      if ("cover" in fields) fields.cover = await captureVideoFrame(video, 480);
      const head = 'Content-Disposition: form-data; name="file"; filename="image.mov"\r\nContent-Type: application/octet-stream';
      await sendFile(host, { fields, head, file }, { seconds: 600 });
      if (uid !== Session.uid) return;
      if (Toast.text === started) Toast.dismiss();
      void DropDownAlert.show("success", R.string("upload_video_succ"), R.string("video_need_check_first"), { second: 10 });
    } catch (error) {
      if (uid === Session.uid) showError(error);
    }
  },
};
