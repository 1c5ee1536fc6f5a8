/*
 * Builds the list of help topics once, when the module loads, from the icon numbers here and the
 * texts in `R`.
 */
import { platform } from "../../../base/phone/platform";
import { R } from "./R";

interface Topic {
  /** The key of the service's article. */
  key: string;
  icon: number;
  title: string;
  message: string;
}

const isAndroid = platform === "android";
const icons = {
  k4: 2,
  k5: 3,
  k6: 4,
  k7: 5,
  k8: 6,
  k9: 7,
  k10: 8,
  k11: 9,
  k12: 10,
  k13: 11,
  k14: 14,
  k16: 16,
  k18: 18,
  k19: 19,
  k20: 20,
  k21: 21,
  k22: 22,
} as const;
type Article = keyof typeof icons;
/** Articles of which Android phones get their own version. */
const own: Article[] = ["k4", "k7", "k10"];

export const helpTopics: Topic[] = (Object.keys(icons) as Article[])
  .filter((key) => isAndroid || key !== "k13")
  .map((key) => {
    // The text is looked up by the plain key, before the suffix is added: on Android `k4` takes
    // its texts from `topic_k4` but opens article `k4a`.
    const [title = "", message = ""] = R.array(`topic_${key}`);
    return { key: isAndroid && own.includes(key) ? `${key}a` : key, icon: icons[key], title, message };
  });
