import { readdirSync, readFileSync } from "node:fs";
import { basename, join } from "node:path/posix";
import { parseSync } from "vite";

// Checks the imports between folders. Lower layers import nothing from higher ones, and features import of each other only a
// room's session. The programs share only `wire`. Nothing imports a room's games from outside, and the service's common parts
// import no area.
const floor = { toolkit: 0, device: 0, base: 1, link: 2, kit: 3, features: 4, app: 5 };

// each area of the service imports only those before it in ARCHITECTURE.md; its tests may import all
const [, order = ""] = /each imports only those before it: (.+)\./.exec(readFileSync("ARCHITECTURE.md", "utf8")) ?? [];
const areas = order.split(", ");

const game = /^(src\/features\/room|service\/areas)\/games\/[^/]+\//;
const ground = /^service\/(server|voice|world)\/(?!.*\.test\.ts$)/;

const allowed = (file, target) => {
  const home = game.exec(`${target}/`)?.[0];
  if (home && !file.startsWith(home)) return false;
  if (ground.test(file) && target.startsWith("service/areas/")) return false;
  const [[program, from, feature], [otherProgram, to, other]] = [file.split("/"), target.split("/")];
  if (program !== otherProgram) return otherProgram === "wire" || target === "package.json"; // which contains the version
  if (from !== to) return !(floor[from] <= floor[to]);
  if (from === "areas" && areas.includes(feature))
    return /\.test\.ts$/.test(file) || areas.indexOf(other) <= areas.indexOf(feature);
  return from !== "features" || feature === other || target === "src/features/room/session";
};

const list = (program) => readdirSync(program, { recursive: true }).map((file) => `${program}/${file.replaceAll("\\", "/")}`);
const faults = ["src", "service", "wire"]
  .flatMap(list)
  .filter((file) => /\.tsx?$/.test(file))
  .flatMap((file) => {
    const source = readFileSync(file, "utf8");
    const { staticImports, staticExports, dynamicImports } = parseSync(file, source).module;
    return [...staticImports, ...staticExports.flatMap((line) => line.entries), ...dynamicImports]
      .flatMap(({ moduleRequest: at }) => (at ? source.slice(at.start + 1, at.end - 1) : []))
      .filter((name) => name.startsWith(".") && !allowed(file, join(file, "..", name)))
      .map((name) => `${file} may not import ${name}`);
  });
const missing = readdirSync("service/areas").filter((area) => !areas.includes(area));
faults.unshift(...missing.map((area) => `ARCHITECTURE.md needs ${area} in its order of areas, after all that it imports`));
// outside of games each file name is unique, so that a search for "gifts" leads to one place
const places = new Map();
for (const file of list("service/areas").filter((name) => name.endsWith(".ts") && !game.test(name))) {
  const other = places.get(basename(file));
  if (other) faults.push(`${file} and ${other} need names of their own`);
  places.set(basename(file), file);
}
if (faults.length) {
  console.error(faults.join("\n"));
  process.exit(1);
}
