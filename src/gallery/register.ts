import { getManager, registerManager } from "../base/managers";
import { Session } from "../base/session/Session";
import { registerScreen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";
import { galleryShelves } from "./galleryShelves";

declare module "../toolkit/PageStack" {
  interface Screens {
    "/gallery": { args: object };
    "/gallery/shelf": { args: { name: string } };
  }
}

// `/gallery` lists the shelves, `/gallery/Buttons` opens one
registerScreen("/gallery", () => import("./GalleryScreen"), { link: () => "/gallery" });
registerScreen("/gallery/shelf", () => import("./ShelfScreen"), { link: ({ name }) => `/gallery/${name}` });

// global variable for journeys and the browser's console; `/?gallery` opens the app with it
const gallery = { stack, Session, getManager, registerManager };
export type Gallery = typeof gallery;
Object.assign(globalThis, { gallery });

const [, place, name = ""] = location.pathname.split("/");
if (place === "gallery") stack.push("/gallery", {});
if (name in galleryShelves) stack.push("/gallery/shelf", { name });
