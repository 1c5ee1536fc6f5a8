/** The size up to which an uploaded animation keeps moving. Of a heavier one only the first frame is kept. */
export const maxAnimationBytes = 3 << 20;
