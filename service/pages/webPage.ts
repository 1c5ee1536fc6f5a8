import deployment from "../../wire/deployment.json";
import layout from "./layout.html?raw";

/** A page for browsers, in the look that they all share. */
export const webPage = (title: string, body: string) =>
  layout
    .replace("<!--title-->", () => title)
    .replace("<!--body-->", () => body)
    .replaceAll("{{appName}}", () => deployment.appName);
