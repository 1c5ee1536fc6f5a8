/** A value as a JavaScript literal, without `</script>` and characters that end a line in old browsers. */
const literal = (value: unknown) =>
  (JSON.stringify(value) ?? "null").replace(
    /[<\u2028\u2029]/g,
    (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, "0")}`,
  );

/** A game's start page with its settings, and the bridge for messages between it and `origin`. */
export function buildGamePageHtml(page: string, params: Record<string, unknown>, origin: string): string {
  const settings = Object.entries(params).map(([key, value]) => `window.__config[${literal(key)}] = ${literal(value)}; `);
  const config = `window.__config = {}; ${settings.join("")}`;
  const bridge = `<script>(() => {
  const { port1: port, port2 } = new MessageChannel();
  window.Bridge = { postMessage: (text) => port.postMessage(String(text)) };
  port.onmessage = ({ data }) => (0, eval)(data);
  parent.postMessage("game", ${literal(origin)}, [port2]);
})();</script>`;
  return page.replaceAll("/*__inlineJs*/", () => config).replace(/^\s*(<!doctype[^>]*>)?/i, (doctype) => doctype + bridge);
}
