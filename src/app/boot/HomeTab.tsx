/*
 * Shows only the loading sign; its model is empty.
 */
import { Loading } from "../../kit/Loading";

export const open = () => ({});
export const View = () => <Loading />;
