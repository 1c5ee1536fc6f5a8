import type { ComponentType } from "react";
import type { IndexedRow, RoomAdminModel } from "../RoomAdminModel";
import type { AdminTabName } from "../tabsFor";
import { ManagerLogRow, TipRow } from "./LogRows";
import { BannedRow, ManagerRow, OnlineRow } from "./MemberRows";
import { GuardRow, NobleVisitorRow, PairRow, RankedRow } from "./RankRows";

export interface AdminRowProps<Row> {
  row: Row & IndexedRow;
  model: RoomAdminModel;
}

/** The row component of each tab. */
export const adminRows: Record<AdminTabName, ComponentType<AdminRowProps<never>>> = {
  online: OnlineRow,
  package: TipRow,
  log: ManagerLogRow,
  admin: ManagerRow,
  week: RankedRow,
  charm_week: RankedRow,
  sweet: PairRow,
  defend: GuardRow,
  vip: NobleVisitorRow,
  forbidden: BannedRow,
};
