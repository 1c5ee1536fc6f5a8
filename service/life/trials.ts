import { endTrials } from "../im/trials";
import { everyNow } from "./clock";

everyNow(5000, endTrials);
