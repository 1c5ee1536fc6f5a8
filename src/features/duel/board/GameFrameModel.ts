import { makeAutoObservable, runInAction } from "mobx";
import { slotSuffix } from "../../../base/phone/platform";
import { fromJson, toObject, toText } from "../../../base/read";
import { errorMessageOf } from "../../../base/words/errorMessageOf";
import { Toast } from "../../../kit/dialogs/Toast";
import { runAfter, sleep } from "../../../toolkit/timers";
import { R } from "../R";
import { buildGamePageHtml } from "./buildGamePageHtml";
import { GameFiles, gameOrigin } from "./GameFiles";
import { type InstallProgress, installPackage } from "./installPackage";

export interface Package {
  zip: string;
  pathName: string;
  params: Record<string, unknown>;
}

const patience = 20_000;

interface Listener {
  handleMessage(message: Record<string, unknown>): void;
  /** Called at the game's first message. */
  ready(): void;
}

/** The frame of a game. It first shows the host's page, which stores the files, then the game itself. */
export class GameFrameModel {
  /** Shown to the user while he waits; empty once the game starts. */
  text = R.string("duel_preparing");
  loading = true;
  /** Shows the button to try again. */
  failed = false;
  /** Key of the frame, so that each attempt gets a new one. */
  attempt = 0;
  /** The origin of this attempt's frame, since the service's address may change while a game runs. */
  origin = gameOrigin();
  #port: MessagePort | undefined;
  /** Whether the host's page has sent its first message. */
  #isHere = false;
  readonly #game: Package;
  readonly #listener: Listener;
  readonly #life: AbortSignal;

  constructor(game: Package, listener: Listener, life: AbortSignal) {
    this.#game = game;
    this.#listener = listener;
    this.#life = life;
    makeAutoObservable(this, {}, { autoBind: true });
    life.addEventListener("abort", () => this.#port?.close(), { once: true });
    this.expectHost();
  }

  /** Fails if the host's page stays silent, because a frame does not report a page that could not be loaded. */
  private expectHost() {
    const { attempt } = this;
    runAfter(patience, this.#life, () => {
      if (attempt === this.attempt && !this.#isHere) this.fail(new Error(R.string("duel_cannot_start")));
    });
  }

  /** Handles the first message of the host's page, then of the game. The view passes only those of the frame. */
  connect({ data, origin, ports: [port] }: Pick<MessageEvent, "data" | "origin" | "ports">) {
    if (origin !== this.origin) return;
    if (data === "failed") this.fail(new Error(R.string("duel_cannot_start")));
    else if (data === "host" && port && !this.#isHere) {
      this.#isHere = true;
      this.failed = false; // clears the timeout's error, because a slow page may still arrive
      this.open(new GameFiles(port)).catch(this.fail);
    } else if (data === "game" && port && this.#isHere) this.listen(port);
  }

  injectJavaScript(script: string) {
    this.#port?.postMessage(script);
  }

  retry() {
    this.#isHere = this.failed = false;
    this.loading = true;
    this.text = R.string("duel_preparing");
    this.attempt++;
    this.origin = gameOrigin();
    this.expectHost();
  }

  private async open(host: GameFiles) {
    const { zip, pathName, params } = this.#game;
    const boot = await installPackage(host, { zip, pathName }, this.show, this.#life);
    const start = `/game/${zip}/${pathName}/boot.temp${slotSuffix}.html`;
    await host.write(start, new TextEncoder().encode(buildGamePageHtml(boot, params, location.origin)));
    host.open(start);
    this.show({ text: "" });
    await sleep(3000, this.#life);
    this.reveal();
  }

  private show({ text }: InstallProgress) {
    this.text = text;
  }

  private fail(error: Error) {
    if (this.#life.aborted) return;
    runInAction(() => {
      this.text = errorMessageOf(error);
      this.failed = true;
    });
    Toast.show(this.text);
  }

  private listen(port: MessagePort) {
    this.#port?.close();
    this.#port = port;
    let isReady = false;
    port.onmessage = ({ data }) => {
      if (!isReady) this.#listener.ready();
      isReady = true;
      const text = toText(data);
      const message = text.startsWith("{") ? fromJson(text) : undefined;
      if (!message) return;
      if (toObject(message).action === "hideLoading") this.reveal();
      this.#listener.handleMessage(toObject(message));
    };
  }

  private reveal() {
    this.loading = false;
  }
}
