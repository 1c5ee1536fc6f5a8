/** Options of a screen without arguments, which opens at this address. */
export const staticRoute = (address: string) => ({
  link: () => address,
  args: (path: string) => (path === address ? {} : undefined),
});
