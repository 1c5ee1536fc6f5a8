import { R } from "../../base/R";
import { ErrorData } from "./ErrorData";

/** Fills a tab whose feature this build does not have: it must not claim that there is nothing to see. */
export const ComingSoon = () => <ErrorData message={R.string("feature_missing")} />;
