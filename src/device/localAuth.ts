/*
 * Answers the app's requests for a local unlock with the device's own WebAuthn prompt. The first
 * `authenticate` finds no key id in the fact store, so it creates a key and keeps its id under
 * "lock". Later calls read that id and ask the user to verify with the same key.
 */
import { registerNative } from "./channel";
import { commitTransaction } from "./commitTransaction";
import { idbResult } from "./idbResult";
import { openFactStore } from "./openFactStore";

const random = (length: number) => crypto.getRandomValues(new Uint8Array(length));

/** Registers the device's lock, a WebAuthn key. Its signature is not checked, as it guards only local data. */
export function registerLocalAuth(device: string, appName: string) {
  const facts = openFactStore(device);

  async function enroll() {
    const made = await navigator.credentials.create({
      publicKey: {
        challenge: random(32),
        rp: { name: appName },
        user: { id: random(16), name: appName, displayName: appName },
        pubKeyCredParams: [-7, -257].map((alg) => ({ type: "public-key", alg })),
        authenticatorSelection: { authenticatorAttachment: "platform", userVerification: "required" },
      },
    });
    // Opened only after the prompt, because an IndexedDB transaction ends by itself while nothing
    // is requested of it.
    const change = (await facts).transaction("facts", "readwrite");
    change.objectStore("facts").put((made as PublicKeyCredential).rawId, "lock");
    await commitTransaction(change);
  }

  registerNative("local_auth", {
    methods: {
      /** Reports any lock as "fingerprint", because browsers do not tell its kind. */
      async getAvailableBiometrics() {
        // Without WebAuthn this is undefined, which gives an empty list.
        const able = await globalThis.PublicKeyCredential?.isUserVerifyingPlatformAuthenticatorAvailable();
        return able ? ["fingerprint"] : [];
      },
      async authenticate() {
        const id: ArrayBuffer | undefined = await idbResult((await facts).transaction("facts").objectStore("facts").get("lock"));
        // Creating the key already verifies the user, so no second prompt follows.
        if (!id) await enroll();
        else
          await navigator.credentials.get({
            publicKey: { challenge: random(32), allowCredentials: [{ type: "public-key", id }], userVerification: "required" },
          });
        // Reached only if the prompt succeeds: a cancelled one rejects, and so does this method.
        return true;
      },
    },
  });
}
