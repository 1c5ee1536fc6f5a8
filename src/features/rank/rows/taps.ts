/*
 * Turns taps into manager calls, looking up the manager at each tap.
 */
import { getManager } from "../../../base/managers";

export const showImage = (uid: number) => getManager("personaldata").openImageScreen(uid);
export const showRoom = (rid: number) => getManager("room").openChatRoomScreenShow(rid);
