/*
 * Registers a loader for "chat/top"; its dynamic import starts when it is called.
 */
import { registerSection } from "../../kit/page/LazySection";

registerSection("chat/top", () => import("./ChatTop"));
