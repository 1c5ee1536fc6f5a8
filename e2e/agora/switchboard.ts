/** The parameters of its connection that a phone sends when it joins. */
export interface Connection {
  iceParameters: { iceUfrag: string; icePwd: string };
  dtlsParameters: { fingerprints: { fingerprint: string }[] };
}

/** The connections of the gateway's page, by the ids of their users. All functions below run there. */
declare const peers: Map<number, RTCPeerConnection>;

/** Answers a member's connection, with one voice in each direction. Returns the answer. */
export async function connect([uid, { iceParameters, dtlsParameters }]: readonly [uid: number, from: Connection]) {
  const peer = new RTCPeerConnection();
  peers.get(uid)?.close();
  peers.set(uid, peer);
  const offer = [
    "v=0",
    "o=- 1 1 IN IP4 127.0.0.1",
    "s=-",
    "t=0 0",
    "a=group:BUNDLE 0",
    "m=audio 9 UDP/TLS/RTP/SAVPF 111",
    "c=IN IP4 0.0.0.0",
    "a=mid:0",
    "a=sendrecv",
    "a=rtcp-mux",
    "a=rtpmap:111 opus/48000/2",
    `a=ice-ufrag:${iceParameters.iceUfrag}`,
    `a=ice-pwd:${iceParameters.icePwd}`,
    `a=fingerprint:sha-256 ${dtlsParameters.fingerprints[0]?.fingerprint}`,
    "a=setup:actpass",
    "",
  ];
  await peer.setRemoteDescription({ type: "offer", sdp: offer.join("\r\n") });
  for (const transceiver of peer.getTransceivers()) transceiver.direction = "sendrecv";
  const gathered = new Promise<void>((done) => {
    peer.onicegatheringstatechange = () => peer.iceGatheringState === "complete" && done();
  });
  await peer.setLocalDescription();
  await gathered;
  return `${peer.localDescription?.sdp}`;
}

/** Lets the member `to` hear the member `from`, or nobody if `from` is 0. */
export async function forward([from, to]: readonly [from: number, to: number]) {
  const voice = peers.get(from)?.getReceivers()[0]?.track ?? null;
  // A received track stays silent until an element plays it.
  if (voice) void Object.assign(new Audio(), { srcObject: new MediaStream([voice]) }).play();
  await peers.get(to)?.getSenders()[0]?.replaceTrack(voice);
}

/** Ends all connections, as a dead network does. */
export function hangUp() {
  for (const peer of peers.values()) peer.close();
  peers.clear();
}
