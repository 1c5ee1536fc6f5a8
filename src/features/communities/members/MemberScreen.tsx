/*
 * Draws the card of one member, for families and groups alike. `open` creates the model, and the
 * view waits for its query through `QueryView` before it draws `Card`. The card offers what
 * `communityMemberActions` returns for the loaded member and runs the tapped one through `act`,
 * while muting has its own row and its own action.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { Session } from "../../../base/session/Session";
import { formatDateV1 } from "../../../base/words/times";
import { ListTile } from "../../../kit/lists/ListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import card from "../card.module.css";
import type { Member, MemberKey } from "../memberApi";
import { R } from "../R";
import { communityMemberActions } from "./communityMemberActions";
import { isMutedNow, MemberModel } from "./MemberModel";
import css from "./MemberScreen.module.css";

export const open = (entry: Entry<MemberKey>) => new MemberModel(entry);

export const View = observer(function MemberScreen({ model }: { model: MemberModel }) {
  // Both ids come from the page's arguments, so the title is right before the member has loaded.
  const { groupId, uid } = model.place;
  const title = R.string(System.isFamily(groupId) ? "fleet_person_info" : "personal_info");
  // The user's own card has no chat button. For others it appears once the member is loaded,
  // because the chat takes his name as its title.
  const foot = uid !== Session.uid && model.member.value && <Foot uid={uid} name={model.member.value.name} />;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} />} bottomNavigationBar={foot}>
      <QueryView of={model.member}>{(member) => <Card member={member} model={model} />}</QueryView>
    </OverflowScaffold>
  );
});

/**
 * Must stay an observer: it reads `isMutedNow` while it renders, and without tracking the row
 * would go on showing an end time that has passed.
 */
const Card = observer(function Card({ member, model }: { member: Member; model: MemberModel }) {
  const { place, mute, act } = model;
  const { uid } = place;
  const { name, icon, standing, mayTreat, mutedUntil } = member;
  // Shows when the mute ends, not how long it lasts. A `mutedUntil` of 0 is never later than now,
  // so it reads as not muted.
  const mutedText = isMutedNow(member) ? <NumText>{formatDateV1(mutedUntil)}</NumText> : R.string("not_muted");
  return (
    <>
      <button
        type="button"
        className={`${card.card} ${css.card}`}
        onClick={() => getManager("personaldata").openImageScreen(uid)}
      >
        <span className={card.face}>
          <Avatar icon={icon} size={74} />
        </span>
        <span className={css.facts}>
          <b>{name}</b>
          <NumText>{uid}</NumText>
        </span>
        <Picture src={R.imagePath("go.svg")} width={16} />
      </button>
      {mayTreat && standing === "normal" && <ListTile title={R.string("prohibitory")} subTitle={mutedText} onTap={mute.run} />}
      {communityMemberActions(place, member).map((offered) => (
        <ListTile
          key={offered.label}
          title={offered.isDestructive ? <span className={css.grave}>{offered.label}</span> : offered.label}
          onTap={() => act.run(offered)}
        />
      ))}
    </>
  );
});

const Foot = ({ uid, name }: { uid: number; name: string }) => (
  <footer className={css.foot}>
    <button type="button" onClick={() => getManager("chat").openUserChatScreen({ type: "private", targetId: uid, title: name })}>
      <Picture src={R.imagePath("icn_chat.svg")} />
      {R.string("chat")}
    </button>
  </footer>
);
