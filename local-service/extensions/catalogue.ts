export const CATALOGUE = [
  {
    slug: "ombricrop",
    name: "OmbriCrop",
    author: "Caldrimo",
    description: "Plan crops from seed to harvest, with photos of every week.",
    category: "plants",
    version: "1.0.0",
    icon_url: null,
    screenshots_json: [
      screen("Crops", "#2c8a5d", [70, 45, 90]),
      screen("Week 4", "#6d46c4", [30, 60, 55, 80]),
      screen("Harvest", "#95590a", [95]),
    ],
    readme_md: `# From seed to harvest

OmbriCrop keeps a diary for each crop on your own device.

- Sow, water and feed with **one tap**
- Photos of every week, side by side
- Works without a network

| Stage | Usual length |
|---|---|
| Seedling | 2 weeks |
| Growth | 4 to 8 weeks |
| Bloom | 8 to 10 weeks |`,
  },
  {
    slug: "logic_engine",
    name: "Logic engine",
    author: "Caldrimo",
    description: "Connect sensors, conditions and outputs on a canvas.",
    category: "automation",
    version: "2.1.0",
    icon_url: null,
    screenshots_json: [screen("Night cooling", "#2563c9", [50, 50, 50])],
    readme_md: "Draw rules as a graph. The app checks them before they run.",
  },
]

/** A drawn screen of an app: its title and a bar for each value in percent. */
function screen(title: string, colour: string, values: number[]): string {
  const bars = values.map(
    (value, index) =>
      `<rect x="40" y="${150 + index * 60}" width="560" height="28" rx="14" fill="#e9ede7"/>
       <rect x="40" y="${150 + index * 60}" width="${value * 5.6}" height="28" rx="14" fill="${colour}"/>`,
  )
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="400">
    <rect width="640" height="400" fill="#f4f6f2"/>
    <text x="40" y="90" font-family="sans-serif" font-size="40" font-weight="600" fill="#14201a">${title}</text>
    ${bars.join("")}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
