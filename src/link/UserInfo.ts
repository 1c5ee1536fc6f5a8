import type { NamedUser } from "../../wire/account";
import type { UnknownFields } from "../../wire/replies";
import { fromJson, toInt, toList, toObject, toText } from "../base/read";

/** The service sends members with their icons, the table keeps the icons as JSON text. */
const readIcons = (members: unknown) =>
  toList(typeof members === "string" ? fromJson(members) : members).flatMap(
    (member) => toText(typeof member === "string" ? member : toObject(member).icon) || [],
  );

/** What lists show of a user or a group. */
export class UserInfo {
  constructor(
    readonly uid: number,
    readonly version: number,
    readonly name: string,
    /** How the current user calls this one. */
    readonly mark: string,
    readonly portraitUri: string,
    /** The faces of a group. */
    readonly members: string[],
  ) {}

  /** What the service sends, or a row of the table. */
  static fromJson({ uid, version, name, mark, icon, portraitUri, members }: UnknownFields<NamedUser & { portraitUri: string }>) {
    return new UserInfo(toInt(uid), toInt(version), toText(name), toText(mark), toText(portraitUri ?? icon), readIcons(members));
  }

  get markName() {
    return this.mark || this.name;
  }
}
