import type { Platform } from '@plivan/contract/records/session.ts'
import { ROUTES } from '../../core/routes.ts'
import { generateFace } from '../../frame/face.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { tourAnchorSelector, tourShellSelector } from '../../frame/tour-anchors.ts'
import { type StepCopy, tourCopy } from './tour-copy.ts'
import type { Place } from './tour-placement.ts'

export type ChapterId = 'start' | 'tasks' | 'plivan' | 'library' | 'credits'

interface Chapter {
  id: ChapterId
  label: string
}

interface OtherAnchor {
  selector: string
  title?: string
  text?: string
}

export interface TourStep {
  chapter: ChapterId
  /** The address of the step's page. */
  route: string
  /** The element that the step points to. */
  selector: string
  /** The side of the element on which the card is preferably shown. */
  place: Place
  title: string
  text: string
  /** The element and texts to use while the page is empty. */
  alt?: OtherAnchor
  /** Used if the element is missing. */
  fallback?: OtherAnchor
}

/** A step adapted to the current state of the page. */
export interface ResolvedStep {
  selector: string
  title: string
  text: string
  /** True if the page is still empty and shows its introduction. */
  first: boolean
}

const { steps, chapters } = tourCopy

const at = (chapter: ChapterId, route: string) => ({ chapter, route })
const words = ({ title, text }: StepCopy) => ({ title, text })
const firstRun = (anchor: Parameters<typeof tourAnchorSelector>[0], { alt }: StepCopy) => ({
  alt: { selector: tourAnchorSelector(anchor), ...alt },
})

export const TOUR_STEPS: readonly TourStep[] = [
  {
    ...at('start', ROUTES.home),
    selector: tourAnchorSelector('homeKeyMetrics'),
    place: 'bottom',
    ...words(steps.startHere),
    ...firstRun('homeStartHere', steps.startHere),
  },
  {
    ...at('start', ROUTES.home),
    selector: tourShellSelector('rail'),
    place: 'right',
    ...words(steps.rail),
  },
  {
    ...at('tasks', ROUTES.tasks),
    selector: tourAnchorSelector('homeField'),
    place: 'bottom',
    ...words(steps.box),
    ...firstRun('tasksFirstCta', steps.box),
  },
  {
    ...at('tasks', ROUTES.tasks),
    selector: tourAnchorSelector('homeWall'),
    place: 'top',
    ...words(steps.template),
    ...firstRun('tasksFirstVisual', steps.template),
  },
  {
    ...at('tasks', ROUTES.tasks),
    selector: tourAnchorSelector('tasksChats'),
    place: 'right',
    ...words(steps.chats),
  },
  {
    ...at('plivan', ROUTES.plivan),
    selector: tourAnchorSelector('plivanTypesStep'),
    place: 'top',
    ...words(steps.types),
    ...firstRun('plivanFirstCta', steps.types),
  },
  {
    ...at('plivan', ROUTES.plivan),
    selector: tourAnchorSelector('plivanScriptStep'),
    place: 'top',
    ...words(steps.script),
    ...firstRun('plivanFirstVisual', steps.script),
    // A picture has no script, so there is no such step to point to.
    fallback: { selector: tourAnchorSelector('plivanKindStep') },
  },
  {
    ...at('plivan', ROUTES.plivan),
    selector: tourAnchorSelector('plivanSummary'),
    place: 'top',
    ...words(steps.summary),
    ...firstRun('plivanFirstPoints', steps.summary),
  },
  {
    ...at('library', ROUTES.library),
    selector: tourAnchorSelector('libraryTabs'),
    place: 'bottom',
    ...words(steps.library),
    ...firstRun('libraryFirstVisual', steps.library),
  },
  {
    ...at('credits', ROUTES.library),
    selector: tourShellSelector('credits'),
    place: 'bottom',
    ...words(steps.credits),
  },
  {
    ...at('credits', ROUTES.library),
    selector: tourShellSelector('help'),
    place: 'bottom',
    ...words(steps.help),
  },
]

/**
 * The steps for sellers. Their Home has no key figures, and their chats make the same things as the
 * wizard.
 */
const ADS_TOUR_STEPS: readonly TourStep[] = [
  {
    ...at('start', ROUTES.home),
    selector: tourAnchorSelector('homeTrends'),
    place: 'bottom',
    ...words(steps.trends),
  },
  ...TOUR_STEPS.slice(1).filter(({ chapter }) => chapter !== 'plivan'),
]

const TOUR_CHAPTERS: readonly Chapter[] = [
  { id: 'start', label: chapters.start },
  { id: 'tasks', label: chapters.tasks },
  { id: 'plivan', label: chapters.plivan },
  { id: 'library', label: chapters.library },
  { id: 'credits', label: chapters.credits },
]

const ADS_TOUR_CHAPTERS: readonly Chapter[] = [
  { id: 'start', label: chapters.home },
  { id: 'tasks', label: SHELL_COPY.nav.generate },
  { id: 'library', label: chapters.library },
  { id: 'credits', label: chapters.credits },
]

export const tourChapters = (platform: Platform = 'enterprise') =>
  generateFace(platform) ? ADS_TOUR_CHAPTERS : TOUR_CHAPTERS

export const tourSteps = (platform: Platform = 'enterprise') =>
  generateFace(platform) ? ADS_TOUR_STEPS : TOUR_STEPS

export const chapterStepIndices = (chapter: string, platform?: Platform) =>
  tourSteps(platform).flatMap((step, index) => (step.chapter === chapter ? [index] : []))

export const chapterLabel = (chapter: string, platform?: Platform) =>
  tourChapters(platform).find(({ id }) => id === chapter)?.label ?? ''

/** Chooses the element that the step points to, and the matching texts. */
export function resolveStep(step: TourStep, root: ParentNode = document): ResolvedStep {
  const { selector, title, text, alt, fallback } = step
  const isThere = (anchor: { selector: string }) => root.querySelector(anchor.selector) !== null
  if (alt && isThere(alt)) return { title, text, ...alt, first: true }
  if (fallback && !isThere(step) && isThere(fallback)) {
    return { title, text, ...fallback, first: false }
  }
  return { selector, title, text, first: false }
}
