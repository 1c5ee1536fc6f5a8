import { MainChannel } from "../../base/phone/MainChannel";
import { System } from "../../base/phone/System";

/** Where newer packages are, too: for phones that cannot bring one by themselves. */
export const openWebsite = () => MainChannel.viewUrl(`${System.webDomain}qz`);
