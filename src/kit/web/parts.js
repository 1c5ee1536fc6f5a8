// In its frame a page has no address. A link to a part of it would fetch it anew, as a guest.
const showPart = (part) =>
  (part ? document.getElementById(decodeURIComponent(part)) : document.documentElement)?.scrollIntoView();
addEventListener("DOMContentLoaded", () => showPart(document.baseURI.split("#")[1]));
addEventListener("click", (event) => {
  const [page, part] = event.target.closest("a[href]")?.href.split("#") ?? [];
  if (part === undefined || event.defaultPrevented || page !== document.baseURI.split("#")[0]) return;
  event.preventDefault();
  showPart(part);
});
