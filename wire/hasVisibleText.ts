/** Removes all invisible characters, which are more than `trim` knows. */
export const removeInvisibleCharacters = (text: string) =>
  text.replace(/[\p{Z}\p{Cc}\p{Cs}\p{Default_Ignorable_Code_Point}\u2800\ufff9-\ufffc]/gu, "");

export const hasVisibleText = (text: string) => removeInvisibleCharacters(text) !== "";
