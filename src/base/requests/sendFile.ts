import { R } from "../R";
import { fromJson, toObject, toText } from "../read";
import { LoginEnded } from "../session/LoginEnded";
import { handleUserStatus } from "./token";
import { XhrError } from "./XhrError";

interface Form {
  fields: Record<string, string>;
  /** The headers of the file's part, as the receiving server expects them. */
  head: string;
  file: Blob;
}

interface Options {
  /** The timeout for the whole response. */
  seconds: number;
  /** The sender's token, for the service's own hosts. */
  token?: string | undefined;
  /** `sent`: in percent. */
  onProgress?(sent: number): void;
  signal?: AbortSignal;
}

/**
 * Posts a form with one file. Rejects with a text for the user: an `XhrError` if the service refused, any other error if
 * another attempt may help.
 */
export async function sendFile(url: string, form: Form, options: Options): Promise<Record<string, unknown>> {
  const reply = fromJson(await post(url, form, options));
  if (typeof reply !== "object" || !reply || Array.isArray(reply)) throw new Error(R.string("server_return_error_retry"));
  const { success, msg } = toObject(reply);
  if (success !== true) throw new XhrError("Api", toText(msg) || R.string("upload_error_retry"));
  return toObject(reply);
}

/** Posts the form with `XMLHttpRequest`, because `fetch` reports no progress. */
function post(url: string, { fields, head, file }: Form, { seconds, token, onProgress, signal }: Options) {
  const boundary = `--boundary-xxxxxxxx.${Math.floor(Math.random() * 2 ** 32)}`;
  const parts = Object.entries(fields).map(
    ([name, value]) => `--${boundary}\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${value}\r\n`,
  );
  const body = new Blob([...parts, `--${boundary}\r\n${head}\r\n\r\n`, file, `\r\n--${boundary}--\r\n`]);
  return new Promise<string>((done, fail) => {
    signal?.throwIfAborted();
    const request = new XMLHttpRequest();
    const giveUp = () => fail(new Error(R.string("upload_error_retry")));
    request.onload = () => {
      const isOver = token !== undefined && handleUserStatus(url, request.getResponseHeader("user-status"), token) !== undefined;
      if (isOver) fail(new LoginEnded());
      else done(request.responseText);
    };
    request.onerror = giveUp;
    request.ontimeout = giveUp;
    request.onabort = () => fail(signal?.reason);
    signal?.addEventListener("abort", () => request.abort(), { once: true });
    // a progress listener causes a CORS preflight on foreign hosts
    if (onProgress) request.upload.onprogress = ({ loaded, total }) => onProgress(Math.floor((loaded / total) * 100));
    request.open("POST", url);
    request.timeout = seconds * 1000;
    request.setRequestHeader("content-type", `multipart/form-data; boundary=${boundary}`);
    if (token !== undefined) request.setRequestHeader("user-token", token);
    request.send(body);
  });
}
