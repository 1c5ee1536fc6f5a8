/** What a file of this folder measures: `export default async (): Promise<Figure[]> => …`. `npm run bench` finds it by itself. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** A figure above it fails. */
  limit?: number;
  /** A figure below it fails. */
  least?: number;
  /** The same job done by others. */
  others?: Record<string, number>;
}

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? Number.NaN;
