import { DialogLoadingController } from "../../kit/DialogLoadingController";
import { JsTimer } from "../../toolkit/timers";

/** Holds the screen once an answer takes long: what it opens would come over whatever was tapped meanwhile. */
export async function patiently<Value>(answer: Promise<Value>): Promise<Value> {
  const panel = new DialogLoadingController();
  const timer = JsTimer.setTimeout(() => panel.show(), 400);
  try {
    return await answer;
  } finally {
    JsTimer.clearTimeout(timer);
    panel.close();
  }
}
