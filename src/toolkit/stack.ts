import { PageStack } from "./PageStack";

/** The app's only page stack. */
export const stack = new PageStack();
