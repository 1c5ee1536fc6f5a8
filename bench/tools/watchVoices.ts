/** Runs in the page before its scripts: `voices` holds each connection that it makes for sound. */
export function watchVoices() {
  const voices: RTCPeerConnection[] = [];
  const Peer = RTCPeerConnection;
  Object.assign(globalThis, {
    voices,
    RTCPeerConnection: function open(...wishes: ConstructorParameters<typeof Peer>) {
      const peer = new Peer(...wishes);
      voices.push(peer);
      return peer;
    },
  });
}
