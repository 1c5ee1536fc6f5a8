// Runs first in each page of the service. What it says carries the key, which only this document knows.
((key) => {
  const { port1: app, port2 } = new MessageChannel();
  parent.postMessage(key, "*", [port2]);
  const tell = (is, text) => app.postMessage({ is, text: `${text}` });
  window.NativeProxy = { postMessage: (text) => tell("proxy", text) };
  app.onmessage = ({ data: { callback, value } }) => {
    const names = callback.split(".");
    const method = names.pop();
    const owner = names.reduce((object, name) => object?.[name], window);
    owner?.[method]?.(value);
  };
  addEventListener("load", () => tell("title", document.title));
  addEventListener("click", (event) => {
    const link = event.target.closest("a[href]");
    const href = link?.getAttribute("href") ?? "";
    if (!link || event.defaultPrevented || /^javascript:/i.test(href)) return;
    event.preventDefault();
    if (href.startsWith("#")) document.getElementById(decodeURIComponent(href.slice(1)))?.scrollIntoView();
    else tell("link", link.href);
  });
})("KEY");
