import { toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Loads the pictures of the leaders of three rankings, the giver's first. */
export async function loadLeaders(signal: AbortSignal) {
  const leaders = toObject(await ask("room/toponevip", { signal }));
  return {
    love: [toText(leaders.zajzuicon), toText(leaders.zajztoicon)],
    noble: { icon: toText(leaders.gzicon), title: toInt(leaders.gztitle) },
    sweet: [toText(leaders.tmshuicon), toText(leaders.tmshtoicon)],
  };
}
