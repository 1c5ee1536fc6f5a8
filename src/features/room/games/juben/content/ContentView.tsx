/*
 * Chooses the view that fits the kind of the current content and hands it the matching model.
 */
import type { Content } from "../contents";
import type { JubenGame } from "../JubenGame";
import { IntroView } from "./IntroView";
import { ReadingView } from "./ReadingView";
import { ResultView } from "./ResultView";
import { SceneView } from "./SceneView";
import { VoteView } from "./VoteView";

export function ContentView({ game, content }: { game: JubenGame; content: Content }) {
  const { kind, model } = content;
  if (kind === "intro") return <IntroView game={game} intro={model} />;
  if (kind === "scene") return <SceneView model={model} />;
  if (kind === "vote") return <VoteView model={model} />;
  if (kind === "result") return <ResultView game={game} outcome={model} />;
  // The kinds `read`, `public` and `meeting` remain here and share a `ReadingModel`. A new kind
  // with another model needs its own branch above.
  return <ReadingView game={game} kind={kind} model={model} />;
}
