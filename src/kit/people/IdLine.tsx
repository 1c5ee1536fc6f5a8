import { R } from "../../base/R";
import { NumText } from "../marks/NumText";
import { Picture } from "../pictures/Picture";

/** The id by which a user or group can be found. */
export const IdLine = ({ id }: { id: string | number }) => (
  <>
    <Picture src={R.imagePath("qr_id.svg")} width={16} alt="ID" />
    <NumText>{id}</NumText>
  </>
);
