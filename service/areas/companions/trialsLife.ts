import { everyNow } from "../../world/habits";
import { endTrials } from "./trials";

everyNow(5000, endTrials);
