import { useId } from "react";
import type { Managers } from "../../../base/managers";
import { AgeChip } from "../../../kit/people/AgeChip";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { FollowOrChat } from "./FollowOrChat";
import { gameTagOf } from "./gameTagOf";
import { R } from "./R";
import { SoundButton } from "./SoundButton";
import css from "./UserCard.module.css";

type Props = Parameters<Managers["main"]["getHomeListItemWidget"]>[0];

/** A row in lists of people. Sends no requests itself: each tap calls back to the list. */
export function UserCard({ item, follow, onItemClick, onImageClick, onFollowClick, onChatClick }: Props) {
  const { icon, name, age, isMan, whereabouts, sign, audioUrl, duration } = item;
  const facts = useId();
  const inRoom = item.inRoom > 0;
  const tag = gameTagOf(item);
  const label = tag && (
    <>
      {tag.label} <em>{tag.game}</em>
    </>
  );
  return (
    <article className={css.card}>
      <button
        type="button"
        data-whole
        aria-label={name}
        aria-describedby={`${facts}place${sign && ` ${facts}sign`}`}
        onClick={onItemClick}
      />
      <button type="button" className={css.face} aria-label={name} onClick={icon ? onImageClick : onItemClick}>
        <Avatar icon={icon} size={72} />
        {inRoom && (
          <span className={css.living}>
            <Picture src={R.imagePath("living_small.gif")} width={14} height={11} />
          </span>
        )}
      </button>
      <div className={css.facts}>
        <h3>
          <span>{name}</span>
          <AgeChip sex={isMan ? 1 : 2} age={age} />
          <small id={`${facts}place`}>{whereabouts}</small>
        </h3>
        {sign && <p id={`${facts}sign`}>{sign}</p>}
        {tag && (
          <div className={css.tag}>
            <SoundButton audioUrl={inRoom ? "" : audioUrl} duration={duration} tagWidget={label} />
            <FollowOrChat name={name} follow={follow} onFollowClick={onFollowClick} onChatClick={onChatClick} />
          </div>
        )}
      </div>
    </article>
  );
}
