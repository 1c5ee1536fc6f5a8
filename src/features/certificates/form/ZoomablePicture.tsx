/*
 * Shows a picture in a reduced style within a button and opens the same picture without that style
 * on a tap. An empty path disables the button, as there is nothing to open.
 */
import { getManager } from "../../../base/managers";
import { type ImageStyle, imageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { sharedElementProps } from "../../../toolkit/sharedElement";

/** A picture that a tap opens in full size. */
export function ZoomablePicture({ path, style, label }: { path: string; style: ImageStyle; label: string }) {
  // The address without a style goes to the viewer and to the shared element props, so both refer
  // to the same picture.
  const image = imageUrl(path);
  return (
    <button
      type="button"
      aria-label={label}
      disabled={!path}
      onClick={() => getManager("personaldata").openImageViewScreen({ image })}
      {...sharedElementProps(image)}
    >
      <CachedNetworkImage imageUrl={imageUrl(path, style)} width="100%" height="100%" />
    </button>
  );
}
