import { observer } from "mobx-react-lite";
import { useState } from "react";
import { PickerPanel } from "./PickerPanel";
import { R } from "./R";
import { type StartTime, TimePickerModel } from "./TimePickerModel";
import { Wheel } from "./Wheel";

interface Props {
  /** The time selected so far, in unix seconds. */
  time: number;
  close(): void;
  submit(time: StartTime): void;
}

/** The content of a sheet that selects when an order begins. */
export const TimePicker = observer(function TimePicker({ time, close, submit }: Props) {
  const [model] = useState(() => new TimePickerModel(time));
  const { days, dayIndex, hours, hourIndex, minutes, minuteIndex, turn } = model;
  const columns = [
    { name: R.string("base_time"), rows: days, selected: dayIndex, onSelect: (index: number) => turn("day", index) },
    { name: R.string("base_hour"), rows: hours, selected: hourIndex, onSelect: (index: number) => turn("hour", index) },
    { name: R.string("base_minute"), rows: minutes, selected: minuteIndex, onSelect: (index: number) => turn("minute", index) },
  ];
  const confirm = () => {
    close();
    submit(model.choice);
  };
  return (
    <PickerPanel titles={columns.map(({ name }) => name)} onCancel={close} onConfirm={confirm}>
      <Wheel columns={columns} rowHeight={40} fontSize={17} />
    </PickerPanel>
  );
});
