import type { ComponentType } from "react";
import type { IndexedRow, RoomAdminModel } from "../RoomAdminModel";
import type { AdminTabName } from "../tabsFor";
import { GiftLogRow, ManagerLogRow } from "./LogRows";
import { BannedRow, ManagerRow, OnlineRow } from "./MemberRows";
import { GiftPairRow, GuardRow, NobleVisitorRow, RankedRow } from "./RankRows";

export interface AdminRowProps<Row> {
  row: Row & IndexedRow;
  model: RoomAdminModel;
}

/** The row component of each tab. */
export const adminRows: Record<AdminTabName, ComponentType<AdminRowProps<never>>> = {
  online: OnlineRow,
  package: GiftLogRow,
  log: ManagerLogRow,
  admin: ManagerRow,
  week: RankedRow,
  charm_week: RankedRow,
  sweet: GiftPairRow,
  defend: GuardRow,
  vip: NobleVisitorRow,
  forbidden: BannedRow,
};
