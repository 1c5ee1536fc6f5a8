export interface FriendWithLetter<Friend> {
  friend: Friend;
  /** "A" to "Z", or "#" for a name that begins with another character. */
  letter: string;
  /** Pinyin of the name, such as "an an". */
  pinyin: string;
}

/** Sorts A to Z first, then all others. */
const placeOf = ({ letter, pinyin }: FriendWithLetter<unknown>) => (letter === "#" ? "~" : "") + pinyin.toLowerCase();

/** Sorts friends like an address book. Loads the large pinyin dictionary with the first call. */
export async function sortByPinyin<Friend extends { name: string }>(
  friends: readonly Friend[],
): Promise<FriendWithLetter<Friend>[]> {
  const { pinyin: read } = await import("pinyin-pro");
  return friends
    .map((friend) => {
      const pinyin = read(friend.name, { toneType: "none" });
      return { friend, pinyin, letter: /^[a-z]/i.exec(pinyin)?.[0].toUpperCase() ?? "#" };
    })
    .sort((a, b) => (placeOf(a) < placeOf(b) ? -1 : 1));
}
