import { toBool } from "../base/read";
import { MethodChannel } from "../device/channel";

const channel = new MethodChannel("permissions");

/** The permissions of a phone, by their names at the native side. */
export const Permission = {
  CallPhone: "CALL_PHONE",
  Camera: "CAMERA",
  PhotoLibrary: "PHOTO_LIBRARY",
  RecordAudio: "RECORD_AUDIO",
  WriteExternalStorage: "WRITE_EXTERNAL_STORAGE",
  ReadExternalStorage: "READ_EXTERNAL_STORAGE",
  ReadPhoneState: "READ_PHONE_STATE",
  AccessFineLocation: "ACCESS_FINE_LOCATION",
  AccessCoarseLocation: "ACCESS_COARSE_LOCATION",
  WhenInUseLocation: "WHEN_IN_USE_LOCATION",
  AlwaysLocation: "ALWAYS_LOCATION",
  ReadContacts: "READ_CONTACTS",
  SendSMS: "SEND_SMS",
  ReadSms: "READ_SMS",
  Vibrate: "VIBRATE",
  WriteContacts: "WRITE_CONTACTS",
  AccessMotionSensor: "MOTION_SENSOR",
  Push: "PUSH",
} as const;
export type Permission = (typeof Permission)[keyof typeof Permission];

const statuses = ["notDetermined", "restricted", "denied", "authorized", "deniedNeverAsk"] as const;
export type PermissionStatus = (typeof statuses)[number];

/** Reads a permission's status. Native sides send a number, some a boolean. */
export function toPermissionStatus(answer: unknown): PermissionStatus {
  if (typeof answer === "boolean") return answer ? "authorized" : "denied";
  return statuses[answer as number] ?? "notDetermined";
}

export const Permissions = {
  requestLocationPermissions: async () => toBool(await channel.invokeMethod("requestLocationPermissions")),

  /** Whether a permission is granted. Some phones send 0 for yes. */
  async checkPermission(permission: Permission): Promise<boolean> {
    const answer = await channel.invokeMethod("checkPermission", { permission });
    return answer === true || answer === 0;
  },

  requestPermission: async (permission: Permission) =>
    toPermissionStatus(await channel.invokeMethod("requestPermission", { permission })),

  openSettings: async () => toBool(await channel.invokeMethod("openSettings")),

  /**
   * Opens the settings for the location: the system's if the phone's location is off, else the app's. iPhones do not let apps
   * open the system's.
   */
  async openLocationSettings() {
    const isOff = (await channel.has("isLocationOn")) && !toBool(await channel.invokeMethod("isLocationOn"));
    if (isOff && (await channel.has("openLocationSettings"))) await channel.invokeMethod("openLocationSettings");
    else await Permissions.openSettings();
  },
};
