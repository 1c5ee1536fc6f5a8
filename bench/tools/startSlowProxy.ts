import { type AddressInfo, connect, createServer, type Socket } from "node:net";

/** The simulated network. Its values may be changed while connections are open. */
interface Speed {
  /** The time until a connection is open, in milliseconds. */
  opening: number;
  /** The time until a response begins, in milliseconds. */
  delay: number;
  /** The bandwidth of all connections together. */
  bytesPerMs: number;
}

/** Opens a port that forwards to another one, as slowly as a phone's network. */
export async function startSlowProxy(port: number, speed: Speed) {
  let free = 0;
  const ends = new Set<Socket>();
  const server = createServer((near) => {
    const far = connect(port, "127.0.0.1");
    ends.add(near);
    near.on("error", () => far.destroy()).on("close", () => ends.delete(near));
    setTimeout(() => near.pipe(far), speed.opening);
    const parts: Buffer[] = [];
    const pass = () => {
      const part = parts.shift(); // the oldest chunk, because timers may fire out of order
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
    /** Closes all connections, so that clients have to open new ones. */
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
