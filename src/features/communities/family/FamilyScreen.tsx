/*
 * Draws a family's page from the model that open builds out of the page entry. While the model
 * holds no family, View shows a plain bar with QueryView beneath it; once there is one, Page takes
 * over. Page picks the member's rows or the visitor's view by the user's standing and wraps them
 * in Folding, which watches the scrolling and folds the cover. The bottom button hands its tap to
 * the model and takes its busy state from there.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, type UIEvent, useState } from "react";
import { getManager } from "../../../base/managers";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { QueryView } from "../../../kit/loading/QueryView";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { BackButton, BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import { PersonRow } from "../../../kit/people/PersonRow";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { FamilyModel, membershipActionFor } from "./FamilyModel";
import css from "./FamilyScreen.module.css";
import type { Family } from "./familyApi";
import { MemberRows } from "./MemberRows";
import { VisitorView } from "./VisitorView";

export const open = (entry: Entry<{ groupId: number }>) => new FamilyModel(entry);

export const View = observer(function FamilyScreen({ model }: { model: FamilyModel }) {
  // Checked before QueryView, so the page stays on screen for as long as the model holds a family,
  // whatever a later load does. BaseAppBar belongs to the state without a family, because Folding
  // draws a bar of its own.
  const { value } = model.family;
  if (value) return <Page family={value} model={model} />;
  return (
    <OverflowScaffold appBar={<BaseAppBar />}>
      <QueryView of={model.family}>{() => null}</QueryView>
    </OverflowScaffold>
  );
});

const Page = observer(function Page({ family, model }: { family: Family; model: FamilyModel }) {
  const { founder, standing } = family;
  // Any other standing, undefined included, gets the visitor's view.
  const isMember = standing === "normal";
  // This step tells how the button looks for the family at hand, while model.step runs the action
  // and knows whether it is busy. Without a step the page has no bottom button.
  const step = membershipActionFor(family);
  const foot = step && (
    <BottomButton kind={step.isDestructive ? "plain" : "main"} busy={model.step.busy} onTap={model.step.run}>
      {step.label}
    </BottomButton>
  );
  return (
    <Folding family={family} title={R.string(isMember ? "fleet_setting" : "fleet_introduction")} foot={foot}>
      <PersonRow
        who={founder}
        size={56}
        badges={<TitleBadge title={founder.title} />}
        line={R.string("fleet_founder")}
        onTap={() => getManager("personaldata").openImageScreen(founder.uid)}
      />
      <hr className={css.line} />
      {isMember ? <MemberRows family={family} model={model} /> : <VisitorView family={family} onMembers={model.showMembers} />}
    </Folding>
  );
});

/** How far the page is scrolled, in pixels, when only the bar is left of the cover. */
const folded = 152;
/**
 * Has the image service fill 750 by 436 pixels and blur the result. It starts a query string, so
 * it must follow a URL that has none.
 */
const blurred = "?x-oss-process=image/resize,m_fill,w_750,h_436,image/blur,r_30,s_30";

interface Props {
  family: Family;
  title: string;
  foot: ReactNode;
  children: ReactNode;
}

/** A page whose cover folds into the bar while the user scrolls. */
function Folding({ family: { icon, name, description }, title, foot, children }: Props) {
  const [isFolded, fold] = useState(false);
  // Scroll events do not bubble, so the outer element catches them in the capture phase. An
  // element without vertical overflow, such as a strip that moves sideways, has a scrollTop of 0
  // and would unfold the cover, so its events are skipped. At 151 pixels the cover is still open,
  // at 152 it is folded.
  const onScroll = ({ target }: UIEvent) => {
    const { scrollTop, scrollHeight, clientHeight } = target as HTMLElement;
    if (scrollHeight > clientHeight) fold(scrollTop >= folded);
  };
  const cover = trustedImageUrl(icon);
  return (
    <div className={css.page} onScrollCapture={onScroll}>
      <OverflowScaffold bottomNavigationBar={foot}>
        <div className={css.bar}>
          <BackButton />
          <h1 data-shown={isFolded}>{title}</h1>
        </div>
        <header className={css.cover} data-folded={isFolded}>
          <div className={css.ground}>
            {cover && <CachedNetworkImage imageUrl={cover + blurred} width="100%" height="100%" />}
          </div>
          <div className={css.head}>
            <span className={css.icon}>
              <Avatar icon={icon} size={82} />
            </span>
            <h2>{name}</h2>
            <p>{description}</p>
          </div>
        </header>
        <div className={css.rows}>{children}</div>
      </OverflowScaffold>
    </div>
  );
}
