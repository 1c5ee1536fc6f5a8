/** There are more blank signs than `trim` knows. */
export const withoutBlanks = (text: string) =>
  text.replace(/[\p{Z}\p{Cc}\p{Cs}\p{Default_Ignorable_Code_Point}\u2800\ufff9-\ufffc]/gu, "");

/** Has a sign that can be seen. */
export const isVisible = (text: string) => withoutBlanks(text) !== "";
