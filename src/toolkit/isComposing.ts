/**
 * Whether a key belongs to an input method, such as the Enter that ends a pinyin word. Safari reports that key after the
 * composition has ended, so only the code 229 tells it.
 */
export const isComposing = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229;
