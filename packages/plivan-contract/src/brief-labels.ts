/**
 * Labels of the lines in which the wizard orders ads, such as "Make: 4 videos". The wizard writes
 * these lines and the service parses them, so both use this list.
 */
export const BRIEF_LABELS = {
  product: 'Product',
  newProduct: 'new in the shop',
  link: 'Page',
  industry: 'Industry',
  about: 'About it',
  make: 'Make',
  videoTypes: 'Video types',
  imageScenes: 'Scenes',
  theme: 'Theme',
  lookSound: 'Look and sound',
  music: 'Music',
  text: 'Words on the picture',
  noText: 'none',
  exact: 'exactly',
  scripts: 'Scripts',
  noScript: 'no script',
  hook: 'Opening',
  body: 'Middle',
  callToAction: 'Last line',
  why: 'Why',
  length: 'Length',
  layout: 'Layout',
  resolution: 'Quality',
  notes: 'Notes',
  aiPick: 'AI pick',
  /** Begins the line that says why the application has picked a product. */
  picked: 'Picked by Zorvel Marketing',
} as const
