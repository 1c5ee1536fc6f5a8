import type { BrowserContext, Page, WebSocketRoute } from "@playwright/test";
import type { Service } from "../journey";
import { type Connection, connect, forward, hangUp } from "./switchboard";

interface Member {
  channel: string;
  socket: WebSocketRoute;
  /** Whether the member may speak. Members who only listen are invisible to the others. */
  isHost: boolean;
  isSpeaking: boolean;
  /** The number of the stream in which this member hears the other one. */
  stream: number;
  /** What this member has been told of the other one. */
  seen?: { uid: number; isSpeaking: boolean } | undefined;
}

/** The fields of the SDK's requests that the gateway reads. Only requests to join have all of them. */
interface Request {
  ap_response: { uid: number };
  channel_name: string;
  mode: "live" | "rtc";
  ortc: Connection;
  role: "host" | "audience";
}

/**
 * Simulates the voice provider, with channels of two people. The SDK's protocol is not documented, so a newer version may need
 * changes here.
 */
export class Gateway {
  readonly #members = new Map<number, Member>();
  readonly #page: Page;
  /** Handles one request after the other. */
  #work = Promise.resolve();
  #isClosed = false;
  /** Whether phones can reach the provider. */
  #isOnline = true;
  /** Users whose tokens are invalid. */
  readonly refused = new Set<number>();

  private constructor(page: Page) {
    this.#page = page;
  }

  static async open(service: Service) {
    const page = await service.guest("/phoneauth");
    await page.evaluate(() => Object.assign(window, { peers: new Map() }));
    return new Gateway(page);
  }

  /** Answers a phone's requests to the provider, and blocks all others that would leave this machine. */
  async serve(context: BrowserContext) {
    const isOutside = ({ hostname }: URL) => !hostname.endsWith("localhost");
    await context.route(isOutside, async (route) => {
      const request = route.request();
      if (!this.#isOnline || !request.url().includes("/transpond/webrtc")) return route.abort();
      const uid = Number(/"uid":(\d+)/.exec(`${request.postData()}`)?.[1]);
      const code = this.refused.has(uid) ? 2010009 : 0;
      const place = { code, uid, cid: 1, cert: "", detail: {}, edges_services: [{ ip: "127.0.0.1", port: "1" }] };
      const flags = [4096, 4194310]; // the first address is the gateway's, and the second a proxy's, which is not used
      const bodies = flags.map((flag) => ({ uri: 23, buffer: { ...place, flag } }));
      await route.fulfill({ json: { detail: {}, response_body: bodies }, headers: { "access-control-allow-origin": "*" } });
    });
    await context.routeWebSocket(isOutside, (socket) => {
      if (!this.#isOnline) return void socket.close();
      socket.onMessage((text) => {
        this.#work = this.#work.then(() => this.#handle(socket, JSON.parse(`${text}`)));
      });
    });
  }

  /** Sets whether phones can reach the provider. Going offline cuts all connections. */
  async setOnline(isOnline: boolean) {
    this.#isOnline = isOnline;
    if (isOnline) return;
    const sockets = [...this.#members.values()].map(({ socket }) => socket);
    this.#members.clear();
    await Promise.all([...sockets.map((socket) => socket.close()), this.#page.evaluate(hangUp)]);
  }

  /** Finishes the current request before the page closes, and handles no more. */
  async close() {
    this.#isClosed = true;
    await this.#work;
  }

  ban(uid: number) {
    this.#send(uid, "on_user_banned", { error_code: 14 });
  }

  endToken(uid: number) {
    this.#send(uid, "on_token_privilege_did_expire", {});
  }

  #send(uid: number, type: string, message: object) {
    this.#members.get(uid)?.socket.send(JSON.stringify({ _type: type, _message: message }));
  }

  async #handle(
    socket: WebSocketRoute,
    { _id: id, _type: type, _message: message }: { _id?: string; _type: string; _message: Request },
  ) {
    if (!id || this.#isClosed) return; // statistics have no id, and get no response
    const answer = type === "join_v3" ? await this.#join(socket, message) : {};
    const result = type === "rejoin_v3" ? "failed" : "success"; // after a cut, the SDK has to join again
    socket.send(JSON.stringify({ _id: id, _result: result, _message: answer }));
    const [uid = 0, member] = [...this.#members].find(([, member]) => member.socket === socket) ?? [];
    if (!member) return;
    if (type === "set_client_role") member.isHost = message.role === "host";
    if (type === "publish" || type === "unpublish") member.isSpeaking = type === "publish";
    if (type === "leave") this.#members.delete(uid);
    await this.#introduce();
  }

  async #join(socket: WebSocketRoute, { ap_response: { uid }, channel_name: channel, mode, role, ortc }: Request) {
    const sdp = await this.#page.evaluate(connect, [uid, ortc] as const);
    const find = (form: RegExp) => form.exec(sdp)?.[1] ?? "";
    const isHost = mode === "rtc" || role === "host";
    this.#members.set(uid, { channel, socket, isHost, isSpeaking: false, stream: Number(find(/a=ssrc:(\d+)/)) });
    const candidates = [...sdp.matchAll(/^a=candidate:(\S+) 1 udp (\d+) (\S+) (\d+) typ host/gm)];
    const rtpMap = { encodingName: "opus", clockRate: 48000, encodingParameters: 2 };
    const opus = { payloadType: 111, rtpMap, rtcpFeedbacks: [], fmtp: { parameters: { useinbandfec: "1" } } };
    const codecs = { audioCodecs: [opus], audioExtensions: [], videoCodecs: [], videoExtensions: [] };
    return {
      uid,
      rejoin_token: "1",
      ortc: {
        iceParameters: {
          iceUfrag: find(/a=ice-ufrag:(\S+)/),
          icePwd: find(/a=ice-pwd:(\S+)/),
          candidates: candidates.map(([, foundation, priority, ip, port]) => ({
            ...{ foundation, priority, ip, port },
            ...{ protocol: "udp", type: "host" },
          })),
        },
        dtlsParameters: {
          role: "client",
          fingerprints: [{ algorithm: "sha-256", fingerprint: find(/a=fingerprint:sha-256 (\S+)/) }],
        },
        rtpCapabilities: { send: codecs, recv: codecs },
      },
    };
  }

  /** Tells each member what has changed about the other one in the same channel. */
  async #introduce() {
    for (const [to, member] of this.#members) {
      const { seen, channel, stream } = member;
      const [uid = 0, other] = [...this.#members].find(([uid, other]) => uid !== to && other.channel === channel) ?? [];
      const isSpeaking = other?.isSpeaking === true;
      if (seen?.isSpeaking !== isSpeaking) await this.#page.evaluate(forward, [isSpeaking ? uid : 0, to] as const);
      member.seen = other?.isHost ? { uid, isSpeaking } : undefined;
      if (seen?.isSpeaking && !isSpeaking) this.#send(to, "on_remove_stream", { uid: seen.uid });
      if (seen && !member.seen) this.#send(to, "on_user_offline", { uid: seen.uid, reason: "quit" });
      if (!seen && member.seen) this.#send(to, "on_user_online", { uid });
      if (!seen?.isSpeaking && isSpeaking) this.#send(to, "on_add_audio_stream", { uid, ssrcId: stream, audio: true });
    }
  }
}
