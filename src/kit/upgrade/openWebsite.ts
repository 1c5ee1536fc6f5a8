import { MainChannel } from "../../base/phone/MainChannel";
import { System } from "../../base/phone/System";

/** Opens the website with the newest packages, for phones that can't download them in the app. */
export const openWebsite = () => MainChannel.viewUrl(`${System.webDomain}qz`);
