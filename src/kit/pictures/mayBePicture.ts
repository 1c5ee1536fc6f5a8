/** The first bytes of files that browsers can draw. */
const picture = /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF|BM|.{4}ftyp(avi|hei|mif)|<(svg|\?xml))/s;

/** Whether a file begins like a picture. Also true if the browser does not let the page read it. */
export async function mayBePicture(url: string): Promise<boolean> {
  const line = new AbortController();
  try {
    const { ok, body } = await fetch(url, { cache: "no-store", signal: line.signal });
    const begun = ok ? await body?.getReader().read() : undefined;
    return !begun?.value || picture.test(String.fromCharCode(...begun.value.subarray(0, 12)));
  } catch {
    return true;
  } finally {
    line.abort();
  }
}
