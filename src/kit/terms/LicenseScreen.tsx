import { observer } from "mobx-react-lite";
import type { Entry } from "../../toolkit/PageStack";
import { Button } from "../controls/Button";
import type { Agreement } from "./LicenseDialog";
import css from "./LicenseScreen.module.css";
import { R } from "./R";

export function open(entry: Entry<Agreement, boolean>) {
  entry.mayLeave = () => false; // only its buttons close it
  return entry;
}

/** The HTML of a page, with its address as the base of its links. */
function framed(html: string, url: string) {
  const page = new DOMParser().parseFromString(html, "text/html");
  const base = page.createElement("base");
  base.href = url;
  if (!page.querySelector("base")) page.head.prepend(base);
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

/** Rights of the page. Its links may open windows, so that further texts do not replace it. */
const rights = "allow-same-origin allow-popups allow-popups-to-escape-sandbox";

/**
 * Shows an agreement in an iframe. Without scripts it may share the app's
 * origin: for another origin the browser would first start a process.
 */
export const View = observer(function LicenseScreen({ model: { args, close } }: { model: Entry<Agreement, boolean> }) {
  const page = args.html === undefined ? { src: args.url } : { srcDoc: framed(args.html, args.url) };
  return (
    <section className={css.license}>
      <h2 className={css.title}>{args.title}</h2>
      <iframe {...page} className={css.page} title={args.title} sandbox={rights} />
      <div className={css.buttons}>
        <Button kind="line" onTap={() => close(false)}>
          {R.string("base_dont_agree")}
        </Button>
        <Button onTap={() => close(true)}>{R.string("base_agree")}</Button>
      </div>
    </section>
  );
});
