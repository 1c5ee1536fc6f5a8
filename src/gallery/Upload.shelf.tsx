import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { UploadedImage } from "../../wire/upload";
import { imageUrl } from "../base/media/imageUrl";
import { R } from "../base/R";
import { pickFile } from "../device/pickFile";
import { Button } from "../kit/controls/Button";
import { CachedNetworkImage } from "../kit/pictures/CachedNetworkImage";
import { Picture } from "../kit/pictures/Picture";
import { ImageUpload } from "../kit/upload/ImageUpload";
import { ImageUploadModel } from "../kit/upload/ImageUploadModel";
import { VideoUpload } from "../kit/upload/VideoUpload";

export const title = "上传";

const life = new AbortController().signal;
const tile = { display: "grid", placeItems: "center", width: 100, height: 100, borderRadius: 8, background: "var(--fill)" };

export const Show = observer(function Show() {
  const [images, setImages] = useState<UploadedImage[]>([]);
  const [album] = useState(
    () =>
      new ImageUploadModel(
        {
          params: { hook: "editPhoto", id: "0" },
          onComplete(image) {
            setImages((images) => [...images, image]);
            return true;
          },
        },
        life,
      ),
  );
  const [proof] = useState(() => new ImageUploadModel({ onComplete: () => false }, life));
  return (
    <>
      <h2>相册</h2>
      <figure>
        {images.map(({ name }) => (
          <CachedNetworkImage key={name} imageUrl={imageUrl(name, "!head375")} width={100} alt="已上传" />
        ))}
        <ImageUpload model={album} size={100} label="添加照片">
          <span style={tile}>
            <Picture src={R.imagePath("add.svg")} width={32} />
          </span>
        </ImageUpload>
      </figure>
      <h2>预览留在原处</h2>
      <figure>
        <ImageUpload model={proof} size={100} label="添加凭证">
          <span style={tile}>
            <Picture src={R.imagePath("add.svg")} width={32} />
          </span>
        </ImageUpload>
      </figure>
      <h2>视频</h2>
      <figure>
        <Button
          onTap={async () => {
            const video = await pickFile("video/*");
            if (video) void VideoUpload.add(video);
          }}
        >
          选择视频
        </Button>
      </figure>
    </>
  );
});
