import { R } from "../../base/R";
import { NumText } from "../NumText";
import { Picture } from "../Picture";

/** The number that somebody can be found by, as pages write it. */
export const IdLine = ({ id }: { id: string | number }) => (
  <>
    <Picture src={R.imagePath("qr_id.svg")} width={16} alt="ID" />
    <NumText>{id}</NumText>
  </>
);
