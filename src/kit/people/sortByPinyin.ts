export interface Lettered<Friend> {
  friend: Friend;
  /** "A" to "Z", or "#" for a name that begins with none of them. */
  letter: string;
  /** Of his name: "an an". */
  pinyin: string;
}

/** A to Z, then all others. */
const placeOf = ({ letter, pinyin }: Lettered<unknown>) => (letter === "#" ? "~" : "") + pinyin.toLowerCase();

/** As an address book lists them. The dictionary is large and comes with the first call. */
export async function sortByPinyin<Friend extends { name: string }>(friends: readonly Friend[]): Promise<Lettered<Friend>[]> {
  const { pinyin: read } = await import("pinyin-pro");
  return friends
    .map((friend) => {
      const pinyin = read(friend.name, { toneType: "none" });
      return { friend, pinyin, letter: /^[a-z]/i.exec(pinyin)?.[0].toUpperCase() ?? "#" };
    })
    .sort((a, b) => (placeOf(a) < placeOf(b) ? -1 : 1));
}
