/** Matches all controls that react to a press. */
export const controlSelector = "button, a, [role=button], [data-press]";
