import { R } from "../../base/R";
import { NumText } from "../marks/NumText";
import { Picture } from "../pictures/Picture";

/** The number that somebody can be found by, as pages write it. */
export const IdLine = ({ id }: { id: string | number }) => (
  <>
    <Picture src={R.imagePath("qr_id.svg")} width={16} alt="ID" />
    <NumText>{id}</NumText>
  </>
);
