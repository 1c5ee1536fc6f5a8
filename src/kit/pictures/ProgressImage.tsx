import type { CSSProperties, ReactNode } from "react";
import css from "./ProgressImage.module.css";

interface Props {
  width: number;
  height: number;
  /** In percent. -1: nothing runs. 100: removes the cover. */
  progress: number;
  /** The picture, as large as the box. */
  children: ReactNode;
}

/** A picture under a cover that shows progress, such as that of an upload. */
export function ProgressImage({ width, height, progress, children }: Props) {
  const state = progress === -1 ? "idle" : progress < 100 ? "running" : "finished";
  const counts = progress !== -1 && progress !== 100;
  const style = { width, height, "--whole": `${height}px` } as CSSProperties;
  return (
    <span className={css.box} style={style} data-state={state}>
      {children}
      <svg className={css.cover} aria-hidden="true">
        <circle className={css.shade} cx="50%" cy="50%" r={height / 2} />
        {counts && <circle className={css.ring} cx="50%" cy="50%" r="20" />}
      </svg>
      {counts && (
        <span className={css.number} role="progressbar" aria-valuenow={progress}>
          {progress}%
        </span>
      )}
    </span>
  );
}
