// Runs before each page that may speak to the app. What it says carries the key, which only this document knows.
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
    if (!link || event.defaultPrevented || link.protocol === "javascript:") return;
    event.preventDefault();
    tell("link", link.href);
  });
})("KEY");
