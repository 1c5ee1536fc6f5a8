import { PageStack } from "./PageStack";

/** The one stack of the app. */
export const stack = new PageStack();
