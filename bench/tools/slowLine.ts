import { type AddressInfo, connect, createServer, type Socket } from "node:net";

/** What it says may change while the line is used. */
interface Speed {
  /** Milliseconds until a connection stands. */
  opening: number;
  /** Milliseconds until an answer begins. */
  delay: number;
  /** For all connections together. */
  bytesPerMs: number;
}

/** A port that leads to another one, as slowly as a phone's network. */
export async function slowLine(port: number, speed: Speed) {
  let free = 0;
  const ends = new Set<Socket>();
  const server = createServer((near) => {
    const far = connect(port, "127.0.0.1");
    ends.add(near);
    near.on("error", () => far.destroy()).on("close", () => ends.delete(near));
    setTimeout(() => near.pipe(far), speed.opening);
    const parts: Buffer[] = [];
    const pass = () => {
      const part = parts.shift(); // timers do not always keep their order
      if (part) near.write(part);
      else near.end();
    };
    far.on("error", () => near.destroy()).on("end", () => setTimeout(pass, free - performance.now() + 5));
    far.on("data", (data) => {
      line.bytes += data.length;
      for (let at = 0; at < data.length; at += 4096) {
        const part = data.subarray(at, at + 4096);
        parts.push(part);
        free = Math.max(free, performance.now() + speed.delay) + part.length / speed.bytesPerMs;
        setTimeout(pass, free - performance.now());
      }
    });
  });
  await new Promise<void>((open) => server.listen(0, open));
  const line = {
    port: (server.address() as AddressInfo).port,
    bytes: 0,
    /** Whoever comes next needs new connections. */
    drop() {
      for (const end of ends) end.destroy();
    },
    cut() {
      server.close();
      line.drop();
    },
  };
  return line;
}
