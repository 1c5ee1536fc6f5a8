/** Removes the ICE candidates from a session description. Its last line may have no line break. */
export const withoutAddresses = (sdp: string) => sdp.replace(/^a=(end-of-)?candidate[^\n]*\n?/gm, "");
