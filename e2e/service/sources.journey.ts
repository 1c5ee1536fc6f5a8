/*
 * Runs the service in development mode on a temporary copy of the sources, so that the test can
 * edit a screen without touching the real one.
 */
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { expect, Service, test } from "../journey";
import { startService } from "../service";

test("a developer runs the sources without a build, and a text that he edits changes in the open page", async ({ browser }) => {
  const copy = mkdtempSync(join(tmpdir(), "quorin-")); // Vite watches nothing below `test-results`
  for (const name of ["src", "wire", "public", "tools", "index.html", "package.json", "vite.config.ts"])
    cpSync(name, join(copy, name), { recursive: true });
  // `dist` has to exist before the link to `dist/service` can be placed in it. The link targets
  // are made absolute, because a relative one would be resolved from the copy.
  mkdirSync(join(copy, "dist"));
  for (const name of ["node_modules", "dist/service"]) symlinkSync(resolve(name), join(copy, name));
  const [program, ports] = await startService(copy, "--dev");
  const service = new Service(ports, browser);

  const app = await service.guest();
  await expect(app.getByRole("tab", { name: "广场" })).toBeVisible();
  const page = await service.guest("/gallery");
  await expect(page.getByText("组件", { exact: true })).toBeVisible();
  const view = join(copy, "src/gallery/GalleryScreen.tsx");
  writeFileSync(view, readFileSync(view, "utf8").replace("组件", "零件"));
  await expect(page.getByText("零件", { exact: true })).toBeVisible();

  // Pages and process go first, since both may still use the directory that is deleted last.
  await service.closePages();
  program.kill("SIGKILL");
  rmSync(copy, { recursive: true, maxRetries: 5 });
});
