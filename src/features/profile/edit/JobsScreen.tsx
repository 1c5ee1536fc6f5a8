/*
 * Lets the user pick a job in two steps: a tap on a category lists its jobs, and a tap on a job
 * saves it. The model is a single action, made in `open`, that passes the job to the `save`
 * supplied by whoever opened the page. Which category is open is state of the view alone, so a
 * newly mounted page starts at the first.
 */
import { observer } from "mobx-react-lite";
import { type CSSProperties, useState } from "react";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { Job, type JobValue } from "../Job";
import { R } from "../R";
import css from "./JobsScreen.module.css";

export const open = ({ args, close }: Entry<{ save(job: JobValue): Promise<unknown> }>) =>
  new AsyncAction(async (job: JobValue) => {
    // Closing waits for the save, so a rejected one leaves the page open for another try.
    await args.save(job);
    close();
  });

/** Categories with their jobs. The chosen one and its jobs look like one surface. */
export const View = observer(function JobsScreen({ model: { run } }: { model: ReturnType<typeof open> }) {
  const [at, choose] = useState(0);
  // The fallback covers an index without a category, as with an empty `Job.data`: the page then
  // lists no jobs instead of throwing. `category` also serves as the key of the job list, so
  // another category mounts a new list.
  const { value: category, jobs } = Job.data[at] ?? { value: 0, jobs: [] };
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("choose_job")} />}>
      <div className={css.page}>
        <div className={css.categories} role="tablist" style={{ "--at": at } as CSSProperties}>
          <div className={css.mark} />
          {Job.data.map(({ value, label }, index) => (
            <button key={value} type="button" role="tab" aria-selected={index === at} onClick={() => choose(index)}>
              <Picture src={R.imagePath(`job_${value}.png` as "job_110.png")} width={26} />
              {label}
            </button>
          ))}
        </div>
        <div key={category} className={css.jobs} data-first={at === 0}>
          {jobs.map((job) => (
            <button key={job.value} type="button" onClick={() => run(job)}>
              {job.label}
            </button>
          ))}
        </div>
      </div>
    </OverflowScaffold>
  );
});
