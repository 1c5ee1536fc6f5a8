import { useState } from "react";
import { PickerPanel } from "./PickerPanel";
import { R } from "./R";
import { Wheel } from "./Wheel";

const maxCount = 24;

interface Props {
  /** The number selected so far. */
  count: number;
  /** Name of the unit, such as an hour or a game. */
  unit: string;
  close(): void;
  submit(count: number): void;
}

/** The content of a sheet that selects how many units to order. */
export function NumPicker({ count, unit, close, submit }: Props) {
  const [index, setIndex] = useState(count >= 1 && count <= maxCount ? count - 1 : 0);
  const rows = Array.from({ length: maxCount }, (_, at) => `${at + 1}${R.string("base_order_unit")}${unit})`);
  const title = R.string("base_order_receiving");
  const confirm = () => {
    close();
    submit(index + 1);
  };
  return (
    <PickerPanel titles={[title]} onCancel={close} onConfirm={confirm}>
      <Wheel columns={[{ name: title, rows, selected: index, onSelect: setIndex }]} rowHeight={36} fontSize={16} />
    </PickerPanel>
  );
}
