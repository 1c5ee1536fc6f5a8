import { NumText } from "../../../kit/marks/NumText";
import { PersonRow, type PersonSummary } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";

/** A row that opens a member's card. */
export const GroupMember = ({ who, onTap }: { who: PersonSummary; onTap(): unknown }) => (
  <PersonRow
    who={who}
    size={48}
    line={<NumText>{who.uid}</NumText>}
    end={<Picture src={R.imagePath("go.svg")} width={16} />}
    onTap={onTap}
  />
);
