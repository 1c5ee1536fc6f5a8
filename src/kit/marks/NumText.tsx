import type { ReactNode } from "react";
import css from "./NumText.module.css";

/** Ids, counts and prices, in the font for digits. */
export const NumText = ({ children }: { children: ReactNode }) => <span className={css.digits}>{children}</span>;
