/** The parts of pages that the tour points at. Each carries its name as "data-tour-anchor". */
export const TOUR_ANCHORS = {
  homeKeyMetrics: 'home-key-metrics',
  homeStartHere: 'home-start-here',
  homeField: 'home-field',
  homeWall: 'home-wall',
  homeTrends: 'home-trends',
  homeData: 'home-data',
  tasksStart: 'tasks-start',
  tasksChats: 'tasks-chats',
  tasksFirstCta: 'tasks-first-cta',
  tasksFirstVisual: 'tasks-first-visual',
  plivanTypesStep: 'plivan-types-step',
  plivanKindStep: 'plivan-kind-step',
  plivanScriptStep: 'plivan-script-step',
  plivanSummary: 'plivan-summary',
  plivanFirstCta: 'plivan-first-cta',
  plivanFirstVisual: 'plivan-first-visual',
  plivanFirstPoints: 'plivan-first-points',
  libraryTabs: 'library-tabs',
  libraryFirstVisual: 'library-first-visual',
}

export const tourAnchorSelector = (name: keyof typeof TOUR_ANCHORS) =>
  `[data-tour-anchor="${TOUR_ANCHORS[name]}"]`

const SHELL_PARTS = {
  rail: '#plivan-rail',
  credits: '[data-tour-anchor="credits"]',
  help: '[data-tour-anchor="help"]',
}

/** The selector for a part of the frame around the pages. */
export const tourShellSelector = (part: keyof typeof SHELL_PARTS) => SHELL_PARTS[part]
