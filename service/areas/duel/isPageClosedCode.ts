/** Whether a connection ended because its page was closed. Any other code may mean a bad network. */
export const isPageClosedCode = (code: number) => [1000, 1001, 1005].includes(code);
