import { accounts } from "./accounts";

/** Has a sign that can be seen: there are more blank ones than `trim` knows. */
export const isVisible = (text: string) => /[^\p{Z}\p{Cc}\p{Default_Ignorable_Code_Point}]/u.test(text);

/** Nobody speaks in the name of the house. */
export const isOfficial = (name: string) => [...accounts.all.values()].some((who) => who.uid < 100009998 && who.name === name);
