import { voiceRules } from "../../voice/voice";
import { admits, hears } from "../../world/rooms/voice";

voiceRules.push({ admits, hears });
