import { useState } from "react";
import { Attempt } from "./Attempt";

/** For a component whose taps its owner answers: `run(() => onTap())`. Draw it with `observer`, and it shows `busy`. */
export const useAttempt = () => useState(() => new Attempt(async (act: () => unknown) => act()))[0];
