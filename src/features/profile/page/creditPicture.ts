/*
 * Picks the picture for a credit level: -1 gives picture 0, 3 gives picture 3, 9 gives picture 5.
 */
import { R } from "../R";

const levels = [
  R.imagePath("credit/credit_0.png"),
  R.imagePath("credit/credit_1.png"),
  R.imagePath("credit/credit_2.png"),
  R.imagePath("credit/credit_3.png"),
  R.imagePath("credit/credit_4.png"),
  R.imagePath("credit/credit_5.png"),
] as const;

export const creditPicture = (level: number) => levels[Math.max(0, level)] ?? levels[5];
