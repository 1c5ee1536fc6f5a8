/** A session without the addresses that its sender names. Its last line needs no end, and no sign but "\n" ends one. */
export const withoutAddresses = (sdp: string) => sdp.replace(/^a=(end-of-)?candidate[^\n]*\n?/gm, "");
