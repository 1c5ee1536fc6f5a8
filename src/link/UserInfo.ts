import type { NamedUser } from "../../wire/account";
import type { UnknownFields } from "../../wire/replies";
import { fromJson, toInt, toList, toObject, toText } from "../base/read";

/** Reads the pictures of a group's members: objects from the service, JSON from the table. */
const readIcons = (members: unknown) =>
  toList(typeof members === "string" ? fromJson(members) : members).flatMap(
    (member) => toText(typeof member === "string" ? member : toObject(member).icon) || [],
  );

/** The name and picture of a user or a group. */
export class UserInfo {
  constructor(
    readonly uid: number,
    readonly version: number,
    readonly name: string,
    /** The nickname that the current user has given this user. */
    readonly mark: string,
    readonly portraitUri: string,
    /** The pictures of a group's members. */
    readonly members: string[],
  ) {}

  /** Reads a response of the service, or a row of the table. */
  static fromJson({ uid, version, name, mark, icon, portraitUri, members }: UnknownFields<NamedUser & { portraitUri: string }>) {
    return new UserInfo(toInt(uid), toInt(version), toText(name), toText(mark), toText(portraitUri ?? icon), readIcons(members));
  }

  get markName() {
    return this.mark || this.name;
  }
}
