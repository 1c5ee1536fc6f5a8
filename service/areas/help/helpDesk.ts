const desks = [16, 17, 18, 19, 20, 22].map((number) => 100000000 + number);

/** The house's accounts that answer questions by themselves. */
export const isHelpDesk = (uid: number) => desks.includes(uid);
