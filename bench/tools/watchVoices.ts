/** Runs in the page before its scripts: `voices` holds all WebRTC connections that it opens. */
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
