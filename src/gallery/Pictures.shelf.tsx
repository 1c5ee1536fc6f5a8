/*
 * Shows avatars, a picture that changes its address, and the upload progress over a picture. It
 * covers the awkward cases too: an avatar with no icon, one whose file cannot be found, and sixty
 * rows with the same picture.
 */
import { useState } from "react";
import { imageUrl } from "../base/media/imageUrl";
import { Button } from "../kit/controls/Button";
import { Avatar } from "../kit/people/Avatar";
import { CachedNetworkImage } from "../kit/pictures/CachedNetworkImage";
import { ProgressImage } from "../kit/pictures/ProgressImage";

export const title = "图片";

const people = [100000001, 100000002, 100000003, 100000004];
/**
 * Odd uids get an "f" and even ones an "m": 100000002 becomes `avatar/m100000002.webp`.
 */
const face = (uid: number) => `avatar/${uid % 2 ? "f" : "m"}${uid}.webp`;

export function Show() {
  // An index into `people`. The button adds one modulo 4, so after 3 comes 0 and the index stays
  // in range.
  const [shown, show] = useState(0);
  // The buttons set -1, 0, 42 and 100, which shows both ends of the range, a value below it and
  // one in between.
  const [progress, setProgress] = useState(42);
  return (
    <>
      <h2>头像</h2>
      <figure>
        {people.map((uid) => (
          <Avatar key={uid} icon={face(uid)} size={56} alt={`用户${uid}`} />
        ))}
        <Avatar icon="" size={56} alt="没有头像" />
        <Avatar icon="nobody/0.webp" size={56} alt="找不到" />
      </figure>
      <h2>换一张图</h2>
      <figure>
        <CachedNetworkImage imageUrl={imageUrl(face(people[shown] ?? 0), "!head375")} width={120} alt="大图" />
        <Button onTap={() => show((shown + 1) % people.length)}>换一张</Button>
      </figure>
      <h2>上传进度</h2>
      <figure>
        <ProgressImage width={100} height={100} progress={progress}>
          <CachedNetworkImage imageUrl={imageUrl(face(100000001), "!head375")} width={100} />
        </ProgressImage>
        {[-1, 0, 42, 100].map((value) => (
          <Button key={value} size="small" kind="plain" onTap={() => setProgress(value)}>
            {value}
          </Button>
        ))}
      </figure>
      <h2>许多行，同一张图</h2>
      <figure>
        {Array.from({ length: 60 }, (_, row) => (
          <Avatar key={row} icon={face(100000005)} size={24} />
        ))}
      </figure>
    </>
  );
}
