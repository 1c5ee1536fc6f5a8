/** A number of a mainland phone. */
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text);

export const isEmail = (text: string) => /^[-\w.]+@(\w[0-9A-Za-z-]+\.)+[A-Za-z]{2,8}$/.test(text);
