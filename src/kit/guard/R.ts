import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({ pictures });
