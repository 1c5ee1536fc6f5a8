const made = new WeakMap<Uint8Array, Buffer>();

function headOf({ length }: Uint8Array): Buffer {
  const binary = 0x82; // a binary message in a single frame
  if (length < 126) return Buffer.from([binary, length]);
  if (length < 65_536) return Buffer.from([binary, 126, length >> 8, length]);
  return Buffer.from([binary, 127, 0, 0, 0, 0, length >> 24, length >> 16, length >> 8, length]);
}

/** Encodes a message as a websocket frame. The result is cached for all receivers, as the library would encode it for each. */
export function encodeWebSocketFrame(frame: Uint8Array): Buffer {
  const known = made.get(frame) ?? Buffer.concat([headOf(frame), frame]);
  made.set(frame, known);
  return known;
}
