/** What answers a finger. */
export const controlSelector = "button, a, [role=button], [data-press]";
