import deployment from "../../wire/deployment.json";
import layout from "./layout.html?raw";

/** A web page in the common layout. */
export const webPage = (title: string, body: string) =>
  layout
    .replace("<!--title-->", () => title)
    .replace("<!--body-->", () => body)
    .replaceAll("{{appName}}", () => deployment.appName);
