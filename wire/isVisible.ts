/** Has a sign that can be seen: there are more blank ones than `trim` knows. */
export const isVisible = (text: string) => /[^\p{Z}\p{Cc}\p{Cs}\p{Default_Ignorable_Code_Point}\u2800]/u.test(text);
