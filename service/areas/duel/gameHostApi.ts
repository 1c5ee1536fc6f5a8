/*
 * Hands the names of three host files to `registerHostFiles`.
 */
import { registerHostFiles } from "../../server/registerHostFiles";

registerHostFiles("game", "game", ["host.html", "host.js", "worker.js"]);
