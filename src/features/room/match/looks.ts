import { R } from "./R";

/** The look for a couple's level. The service may send any number, which then takes the nearest look. */
export const toCoupleLevel = (level: number) => Math.min(Math.max(level, 0), 3) as 0 | 1 | 2 | 3;

const pictures = ["icon_cpmatch1.png", "icon_cpmatch2.png", "icon_cpmatch3.png", "icon_cpmatch4.png"] as const;
export const levelPicture = (level: number) => R.imagePath(pictures[toCoupleLevel(level)]);
