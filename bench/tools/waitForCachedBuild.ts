/** Runs in the page: waits until the service worker has kept the page and all files of the build. */
export const waitForCachedBuild = `(async () => {
  const { length } = JSON.parse(/"files":(\\[.*?\\])/.exec(await (await fetch("/sw.js")).text())[1]);
  const kept = async () => {
    const [name] = (await caches.keys()).filter((name) => name.startsWith("/assets/"));
    return name ? (await (await caches.open(name)).keys()).length : 0;
  };
  while ((await kept()) <= length) await new Promise((done) => setTimeout(done, 1000));
})()`;
