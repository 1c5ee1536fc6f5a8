/** Whether a text is a mobile number of mainland China. */
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text);

export const isEmail = (text: string) => /^[-\w.]+@(\w[0-9A-Za-z-]+\.)+[A-Za-z]{2,8}$/.test(text);
