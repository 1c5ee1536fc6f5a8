/*
 * Builds the profile page in one of two layouts and chooses between them on every render. A
 * profile of somebody else that has a value and isn't marked deleted gets a page with its own
 * header, pull-to-refresh, room shortcut and footer. The remaining cases, which are the user's own
 * page, a deleted person and a profile without a value yet, go through a scaffold with an app bar
 * and a QueryView. Both layouts read from the ProfilePageModel that `open` makes from the stack
 * entry, and share the same photos and sections.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Util } from "../../../base/phone/Util";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { RoundButton } from "../../../kit/page/RoundButton";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { PullToRefresh } from "../../../toolkit/PullToRefresh";
import { stack } from "../../../toolkit/stack";
import { ClosedProfile } from "../ClosedProfile";
import { closedPageText } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import css from "./ImageScreen.module.css";
import { Photos } from "./Photos";
import { ProfileFooter } from "./ProfileFooter";
import { ProfilePageModel } from "./ProfilePageModel";
import { Sections } from "./Sections";

export const open = (entry: Entry<{ uid: number; rid: number }>) => new ProfilePageModel(entry);

export const View = observer(function ImageScreen({ model }: { model: ProfilePageModel }) {
  const { profile, isSelf, modify } = model;
  const shown = profile.value;
  // The value can be a cached profile or a mere sketch, so this layout may appear before the first
  // response. If a later value has `deleted` set, the page moves over to the closed text below.
  if (shown && !isSelf && !shown.deleted) return <Other profile={shown} model={model} />;
  const bar = (
    <BaseAppBar
      title={isSelf && R.string("personal_info")}
      {...(isSelf && { actionTitle: R.string("modify"), onPressed: modify })}
    />
  );
  return (
    <OverflowScaffold appBar={bar}>
      <QueryView of={profile} pulls={isSelf}>
        {(value) => (isSelf ? <Content profile={value} model={model} /> : <ClosedProfile text={closedPageText(value)} />)}
      </QueryView>
    </OverflowScaffold>
  );
});

const Content = observer(function Content({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  return (
    <>
      <Photos profile={profile} model={model} />
      <Sections profile={profile} model={model} />
    </>
  );
});

/** Another user's page. Once its photo is scrolled away, the bar shows the name. */
const Other = observer(function Other({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  const [isScrolled, setScrolled] = useState(false);
  const onScroll = ({ target }: { target: EventTarget }) => {
    // Scroll events of nested elements are caught here too, so an element without vertical
    // overflow, such as a purely sideways row, must not change the state. The limit is the page
    // width less 56 pixels: at a width of 375 the name appears once `scrollTop` reaches 319.
    const { clientWidth, scrollTop, scrollHeight, clientHeight } = target as HTMLElement;
    if (scrollHeight > clientHeight) setScrolled(scrollTop >= clientWidth - 56);
  };
  return (
    <div className={css.page} onScrollCapture={onScroll}>
      <PullToRefresh refreshing={model.profile.reloading} onRefresh={model.profile.refresh}>
        <Content profile={profile} model={model} />
        <div className={css.room} />
      </PullToRefresh>
      <header className={css.bar} data-scrolled={isScrolled}>
        <RoundButton picture={R.imagePath("back_white.svg")} label={R.string("base_go_back")} onTap={() => stack.back()} />
        <h1>{isScrolled && profile.name}</h1>
        <RoundButton picture={R.imagePath("more.svg")} label={R.string("more")} onTap={model.menu.run} />
      </header>
      {profile.room.rid > 0 && !isScrolled && !Util.isAndroidVerify && (
        <button type="button" className={css.inRoom} onClick={() => model.openRoom(profile.room.rid)}>
          <Picture src={R.imagePath("living_white.svg")} width={18} height={14} />
          {R.string("in_room")}
        </button>
      )}
      <ProfileFooter model={model} />
    </div>
  );
});
