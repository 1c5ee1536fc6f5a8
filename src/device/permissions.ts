import { registerNative } from "./channel";

/** The browser's name for each permission that it knows. */
const names: Record<string, string> = {
  CAMERA: "camera",
  RECORD_AUDIO: "microphone",
  PUSH: "notifications",
  ACCESS_FINE_LOCATION: "geolocation",
  ACCESS_COARSE_LOCATION: "geolocation",
  WHEN_IN_USE_LOCATION: "geolocation",
  ALWAYS_LOCATION: "geolocation",
};
/** Permissions that a web page need not request, such as for photos: the user permits each file by choosing it. */
const free = ["PHOTO_LIBRARY", "WRITE_EXTERNAL_STORAGE", "READ_EXTERNAL_STORAGE", "VIBRATE", "MOTION_SENSOR"];

const notAsked = 0;
const restricted = 1;
const denied = 2;
const authorized = 3;
const deniedForGood = 4;

/**
 * The state of a permission, numbered as in phone apps: 0 not asked yet, 1 impossible here, 2 denied, 3 granted, 4 denied for
 * good.
 */
export async function permissionOf(permission: string): Promise<number> {
  if (free.includes(permission)) return authorized;
  // on iPhones only installed pages can notify: "granted" keeps the app from asking for what the user cannot give
  if (permission === "PUSH" && !("Notification" in globalThis)) return authorized;
  const name = names[permission];
  if (!name) return restricted;
  const asked = navigator.permissions?.query({ name: name as PermissionName }); // missing in web views
  const state = await asked?.then(
    (answer) => answer.state,
    () => "prompt", // not every browser knows every name
  );
  return state === "denied" ? denied : state === "granted" || given.has(name) ? authorized : notAsked;
}

/** Permissions granted on this page, because Safari still reports "prompt" for them. */
const given = new Set<string>();

/** Opens the microphone, for which it may ask the user. */
export async function openMicrophone(audio: MediaTrackConstraints): Promise<MediaStream> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio });
  given.add("microphone");
  return stream;
}

const questions: Record<string, () => Promise<unknown>> = {
  camera: () => navigator.mediaDevices.getUserMedia({ video: true }).then(letGo),
  microphone: () => openMicrophone({}).then(letGo),
  notifications: () => Notification.requestPermission().then((answer) => answer === "granted" || Promise.reject()),
  geolocation: mayLocate,
};

/** Asks for the location, for at most 3 seconds, as a phone may search for ever. Rejects only if the user refuses. */
function mayLocate() {
  return new Promise<unknown>((done, fail) => {
    const judge = (error: GeolocationPositionError) => (error.code === 1 ? fail(error) : done(error));
    navigator.geolocation.getCurrentPosition(done, judge, { timeout: 3000, maximumAge: Number.POSITIVE_INFINITY });
  });
}

function letGo(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}

/** Asks the user, unless he has decided before, as browsers do not ask twice. */
export async function requestPermission(permission: string): Promise<number> {
  const before = await permissionOf(permission);
  if (before !== notAsked) return before === denied ? deniedForGood : before;
  const name = names[permission] ?? "";
  await questions[name]?.().then(
    () => given.add(name),
    () => {},
  );
  return permissionOf(permission);
}

export function registerPermissions() {
  registerNative("permissions", {
    methods: {
      checkPermission: async ({ permission }: { permission: string }) => (await permissionOf(permission)) === authorized,
      requestPermission: ({ permission }: { permission: string }) => requestPermission(permission),
      requestLocationPermissions: async () => (await requestPermission("ACCESS_FINE_LOCATION")) === authorized,
      // pages cannot open the browser's settings
      async openSettings() {
        const { showHelp } = await import("./showHelp");
        showHelp("在浏览器中允许", "点按地址栏左侧的图标，打开“网站设置”或“权限”，允许需要的项目，然后刷新本页。");
        return true;
      },
    },
  });
}
