import { useState } from "react";
import { AsyncAction } from "./AsyncAction";

/** For a component whose taps its owner answers: `run(() => onTap())`. Draw it with `observer`, and it shows `busy`. */
export const useAsyncAction = () => useState(() => new AsyncAction(async (act: () => unknown) => act()))[0];
