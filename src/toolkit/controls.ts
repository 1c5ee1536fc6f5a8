/** What answers a finger. */
export const controls = "button, a, [role=button], [data-press]";
