/** Removes the network addresses from a session description. Its last row may lack an end, and only "\n" ends one. */
export const withoutAddresses = (sdp: string) => sdp.replace(/^a=(end-of-)?candidate[^\n]*\n?/gm, "");
