import { screen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";
import { shelves } from "./shelves";

declare module "../toolkit/PageStack" {
  interface Screens {
    "/gallery": { args: object };
    "/gallery/shelf": { args: { name: string } };
  }
}

// `/gallery` lists the shelves, `/gallery/Buttons` opens one
screen("/gallery", () => import("./GalleryScreen"), { link: () => "/gallery" });
screen("/gallery/shelf", () => import("./ShelfScreen"), { link: ({ name }) => `/gallery/${name}` });

const [, place, name = ""] = location.pathname.split("/");
if (place === "gallery") stack.push("/gallery", {});
if (name in shelves) stack.push("/gallery/shelf", { name });
