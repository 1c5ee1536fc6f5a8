import type { Channels } from "./Channels";
import { registerNative } from "./channel";
import { selectFileFolder } from "./files";
import { getOrCreateRecord } from "./getOrCreateRecord";
import { openFactStore } from "./openFactStore";

/** This browser's own id: made once, kept by the browser. */
const deviceId = async (device: string) =>
  getOrCreateRecord(await openFactStore(device), "facts", "deviceId", crypto.randomUUID().replaceAll("-", ""));

type Build = ReturnType<Channels["default_method_channel"]["getBuildConfig"]>;

/** Registers the browser's version of a phone app's shell. `facts`: what the build knows about itself. */
export function registerAppShell(device: string, facts: { metadata: Record<string, string>; build: Build }) {
  const id = deviceId(device);
  selectFileFolder(device);
  const system = /\(([^)]*)\)/.exec(navigator.userAgent)?.[1]?.split("; ") ?? [];
  const model = system.at(/^iP/.test(system[0] ?? "") ? 0 : -1) ?? "";
  registerNative("default_method_channel", {
    methods: {
      getDeviceId: () => id,
      getWalleChannel: () => "web",
      // pages cannot read the MAC address, so the device's own id stands in
      getMacAddress: async () => (await id).slice(0, 12).replace(/..(?!$)/g, "$&:"),
      getMetadata: (key: string) => facts.metadata[key] ?? "",
      getBuildConfig: () => facts.build,
      android_view_url: (url: string) => void window.open(url, "_blank", "noopener"),
      writeFile: () => `/tmp/${crypto.randomUUID()}`, // writes nothing, as the page keeps the file
    },
  });
  registerNative("device_info", {
    methods: {
      getDeviceInfo: async () => ({
        model,
        systemVersion: /(?:Android|OS) ([\d._]+)/.exec(navigator.userAgent)?.[1]?.replaceAll("_", ".") ?? "",
        isPhysicalDevice: navigator.maxTouchPoints > 0,
        userAgent: navigator.userAgent,
        identifierForVendor: await id,
      }),
    },
  });
  registerNative("root_checker", { methods: { isDeviceRooted: () => false } });
}
