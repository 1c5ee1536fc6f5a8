const properties = {
  mainBrandColor: "--brand",
  secondaryBrandColor: "--rose",
  firstBrightColor: "--sky",
  secondBrightColor: "--blush",
  thirdBrightColor: "--red",
  fourthBrightColor: "--amber",
  fiveBrightColor: "--green",
  mainTextColor: "--text",
  secondTextColor: "--text-2",
  thirdTextColor: "--text-3",
  coverBgColor: "--cover",
  mainBgColor: "--page",
  secondBgColor: "--fill",
  thirdBgColor: "--fill-2",
  fourthBgColor: "--tint",
  lineColor: "--line",
};

/** The colours of an edition, as CSS writes them. */
type BaseColor = Record<keyof typeof properties, string>;

/** Lays an edition's own colours over those of `theme.css`. */
export function setCurrentTheme(colors: Partial<BaseColor>) {
  for (const [name, color] of Object.entries(colors)) {
    document.documentElement.style.setProperty(properties[name as keyof BaseColor], color);
  }
}
