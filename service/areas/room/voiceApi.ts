import { voiceRules } from "../../voice/voice";
import { admits, hears } from "./voice";

voiceRules.push({ admits, hears });
