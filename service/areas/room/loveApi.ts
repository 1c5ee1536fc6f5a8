import { api } from "../../server/api";
import { chooseGuest, revealChoice, setLoveState } from "./love";
import { rooms } from "./rooms";

api("roomcp/setState", ({ me, form: { rid, state } }) => setLoveState(rooms.find(rid), me, state));
api("roomcp/setTarget", ({ me, form: { rid, position, op } }) =>
  chooseGuest(rooms.find(rid), me, op === "cancel" ? undefined : position),
);
api("roomcp/setDisplay", ({ me, form: { rid, position } }) => revealChoice(rooms.find(rid), me, position));
