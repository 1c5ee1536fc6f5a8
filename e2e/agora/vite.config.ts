/*
 * Reuses the main build configuration with a written copy of the deployment values in which only
 * `voiceEngine` differs.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import config from "../../vite.config.ts";
import localValues from "../../wire/deployment.json" with { type: "json" };

process.env.QUORIN_DEPLOYMENT = "dist/agora/deployment.json";
mkdirSync("dist/agora", { recursive: true });
writeFileSync(process.env.QUORIN_DEPLOYMENT, JSON.stringify({ ...localValues, voiceEngine: "agora" }));

export default config;
