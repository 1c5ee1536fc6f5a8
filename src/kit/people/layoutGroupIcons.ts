/** Layout by the number of avatars: their size, diameter of the ring they lie on, and how far all move down. */
const tables = [
  { size: 60, ring: 0, down: 0 },
  { size: 38, ring: 26, down: 0 },
  { size: 34, ring: 30, down: 4 },
  { size: 28, ring: 34, down: 0 },
  { size: 24, ring: 36, down: 2 },
] as const;

/** Positions for the avatars of a group's first members, in a square of 60 points. */
export function layoutGroupIcons(icons: readonly string[]) {
  const shown = icons.slice(0, tables.length);
  const table = tables[shown.length - 1];
  if (!table) return [];
  const { size, ring, down } = table;
  const start = shown.length % 2 ? -90 : 0;
  return shown.map((icon, index) => {
    const angle = ((index / shown.length) * 360 + start) * (Math.PI / 180);
    const x = 30 + (ring / 2) * Math.cos(angle) - size / 2;
    const y = 30 + (ring / 2) * Math.sin(angle) - size / 2 + down;
    return { icon, size, x, y };
  });
}
