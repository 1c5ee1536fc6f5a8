/** The address of a screen that needs no words beside it. */
export const plainLink = (address: string) => ({
  link: () => address,
  args: (path: string) => (path === address ? {} : undefined),
});
