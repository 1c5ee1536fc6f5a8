import { type ChildProcess, spawn } from "node:child_process";
import { existsSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { createInterface } from "node:readline";
import { CipherContext } from "werift";

/** Starts nginx with a configuration as Debian reads it from `conf.d`. All files that it writes stay in `folder`. */
export async function startNginx(program: string, folder: string, config: string): Promise<ChildProcess> {
  const { certPem, keyPem } = await CipherContext.createSelfSignedCertificateWithKey({ signature: 3, hash: 4 }, 23);
  const types = ["../..", ".."].map((up) => resolve(dirname(program), up, "etc/nginx/mime.types")).find(existsSync);
  const temporary = ["client_body", "proxy", "fastcgi", "uwsgi", "scgi"].map((name) => `${name}_temp_path temp;`);
  const whole = `
    daemon off;
    master_process off;
    pid nginx.pid;
    error_log stderr notice;
    events {}
    http {
      include ${types};
      access_log off;
      ${temporary.join("\n")}
      ${config}
    }`;
  const files = { "own.pem": certPem, "own.key": keyPem, "nginx.conf": whole };
  for (const [name, text] of Object.entries(files)) writeFileSync(resolve(folder, name), text);
  const nginx = spawn(program, ["-p", folder, "-c", "nginx.conf"], { stdio: ["ignore", "ignore", "pipe"] });
  process.once("exit", () => nginx.kill("SIGKILL"));
  const said: string[] = [];
  for await (const line of createInterface({ input: nginx.stderr })) {
    said.push(line);
    if (!/\[notice\].* nginx\//.test(line)) continue;
    nginx.stderr.resume(); // an unread pipe would block nginx once it is full
    return nginx;
  }
  throw new Error(`nginx does not start with this text:\n${said.join("\n")}`);
}
