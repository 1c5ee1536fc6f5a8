const heard = (video: HTMLVideoElement, name: "loadeddata" | "seeked") =>
  new Promise((done, fail) => {
    video.addEventListener(name, done, { once: true });
    video.addEventListener("error", fail, { once: true });
  });

async function draw(video: HTMLVideoElement, side: number) {
  await heard(video, "loadeddata");
  const there = heard(video, "seeked");
  video.currentTime = Math.min(1, video.duration / 2 || 0); // many videos begin with black frames
  await there;
  const scale = Math.min(1, side / Math.max(video.videoWidth, video.videoHeight));
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: video.videoWidth * scale, height: video.videoHeight * scale });
  canvas.getContext("2d")?.drawImage(video, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL("image/jpeg", 0.8);
}

/** Takes a frame of a video, as a data URL that fits into a square. Empty if the browser cannot play it. */
export async function captureVideoFrame(film: Blob, side: number): Promise<string> {
  const video = document.createElement("video");
  Object.assign(video, { muted: true, playsInline: true, preload: "auto", src: URL.createObjectURL(film) });
  const late = new Promise<string>((done) => setTimeout(done, 5000, ""));
  try {
    return await Promise.race([draw(video, side), late]);
  } catch {
    return "";
  } finally {
    URL.revokeObjectURL(video.src);
    video.removeAttribute("src");
  }
}
