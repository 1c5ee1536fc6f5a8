import { hostFiles } from "../../server/hostFiles";

hostFiles("game", "game", ["host.html", "host.js", "worker.js"]);
