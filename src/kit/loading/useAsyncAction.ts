import { useState } from "react";
import { AsyncAction } from "./AsyncAction";

/**
 * An `AsyncAction` for the taps of a component: `run(() => onTap())`.
 * Draw the component with `observer`, so that it shows `busy`.
 */
export const useAsyncAction = () => useState(() => new AsyncAction(async (act: () => unknown) => act()))[0];
