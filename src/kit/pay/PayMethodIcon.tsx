import { Resources } from "../../base/R";
import { Picture } from "../pictures/Picture";
import pictures from "./pictures.json";

const R = new Resources({ pictures });

const marks: Record<string, keyof typeof pictures> = { ali: "pay_ali.svg", wechat: "pay_wechat.svg" };

/** The icon of Alipay or WeChat. All other ways to pay have the icon of the balance. */
export const PayMethodIcon = ({ way }: { way: string }) => <Picture src={R.imagePath(marks[way] ?? "ic_money.png")} width={22} />;
