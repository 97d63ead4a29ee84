export interface SampleModule {
  slug: string
  displayName: string
  description: string
  icon: string
  /** Oldest first. A new service offers the first; the others wait to be released. */
  versions: string[]
}

const icon = (colour: string, drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" fill="${colour}"/>
     <path d="${drawing}" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round"/></svg>`,
  )}`

export const SAMPLE_MODULES: SampleModule[] = [
  {
    slug: "light-hours",
    displayName: "Daily light",
    description: "How much light your plants get in a day, and what it is good for.",
    icon: icon("#95590a", "M20 8v4M20 28v4M8 20h4M28 20h4M15 20a5 5 0 1 0 10 0a5 5 0 1 0-10 0"),
    versions: ["1.0.0", "1.1.0", "1.2.0"],
  },
  {
    slug: "ombricrop",
    displayName: "OmbriCrop",
    description: "A diary of your crops from seed to harvest, on this device.",
    icon: icon("#17603f", "M20 32V18M20 22c-8 0-9-6-9-9c6 0 9 3 9 9M20 18c0-5 3-8 9-8c0 5-3 8-9 8"),
    versions: ["1.0.0"],
  },
]
