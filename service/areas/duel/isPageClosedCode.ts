/** How a browser ends the line of a page that is closed. Any other end may be a bad network. */
export const isPageClosedCode = (code: number) => [1000, 1001, 1005].includes(code);
