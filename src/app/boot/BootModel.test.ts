/*
 * Checks how the first page reacts to a refused login, using the app's stack with empty pages and
 * a login manager that merely counts its calls.
 */
import { expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { registerManager } from "../../base/managers";
import { type Entry, registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { BootModel } from "./BootModel";

// real sections would load the tabs
vi.mock("../../kit/page/LazySection", () => ({ LazySection: class {}, registerSection: () => {} }));
const show = vi.fn(async () => {});
registerManager("login", { show } as never);
const page = async () => ({ open: () => ({}), View: () => null });
for (const name of ["/", "/setting", "/login"] as const) registerScreen(name as never, page as never);

test("a refused login leads from any page to the login, but does not interrupt a login under way", () => {
  // BootModel reads the last tab while it is built, so the stub has to be there first; null makes
  // it start at home.
  vi.stubGlobal("sessionStorage", { getItem: () => null });
  new BootModel(stack.open("/" as never, {} as never) as Entry<object>);
  stack.open("/setting" as never, {} as never);
  eventCenter.emit("System.Need.Login");
  expect([stack.top?.name, show.mock.calls.length]).toEqual(["/", 1]);
  // The mocked show opens no page, so the test opens the login itself. Its name starts with
  // /login, which makes askLogin return early: the page stays on top and the count stays 1.
  stack.open("/login", { title: "", type: "login" });
  eventCenter.emit("System.Need.Login");
  expect([stack.top?.name, show.mock.calls.length]).toEqual(["/login", 1]);
});
