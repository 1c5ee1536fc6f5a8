import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";

/** Binds the number that the operator confirmed. Returns the account. */
export const bindPhone = (token: string) => ask("account/onekeylogin", { form: { token, dtoken: Session.dtoken, type: "bind" } });
