import type { Script } from '@plivan/contract/records/creative.ts'
import { type CreativeProduct, isUnnamed } from '../../brands/entry/creative-product.ts'
import { priceWords } from '../../brands/entry/price-words.ts'
import type { CreativeDraft, DraftScript } from '../plan/draft.ts'
import { spokenSeconds } from '../plan/options.ts'
import { orderByLabel } from '../plan/theme-days.ts'
import { scriptPlanKey, type ScriptSlot, slotsOf } from './script-slots.ts'

/** The opening, the middle and the last line. */
type ScriptLines = readonly [hook: string, body: string, cta: string]

/** The scripts that the service wrote for the plan, and the operator's edits. */
export interface ScriptState {
  drafts: readonly Script[]
  /** The key of the plan that the drafts were written for, or null if there are none yet. */
  plan: string | null
  /** By the key of a video. */
  edits: Readonly<Record<string, ScriptLines>>
}

export const EMPTY_SCRIPT_STATE: ScriptState = { drafts: [], plan: null, edits: {} }

/** The script of one video as the page shows it. */
export interface DraftScriptRow extends ScriptSlot {
  angle: string
  hook: string
  body: string
  cta: string
  /** Whether the service or the operator has written it. */
  drafted: boolean
  edited: boolean
  /** How many seconds the script takes to speak. */
  seconds: number
  /** How the video will differ from what its type promises. */
  instead: string | undefined
}

const NO_LINES: ScriptLines = ['', '', '']

/** Gives each video a script: first one of its own type, then any that is left. */
function assignDrafts(
  draft: CreativeDraft,
  slots: readonly ScriptSlot[],
  { drafts, plan }: ScriptState,
): ReadonlyMap<string, Script> {
  const given = new Map<string, Script>()
  if (plan !== scriptPlanKey(draft)) return given
  const left = [...drafts]

  function give({ key }: ScriptSlot, at: number) {
    const [script] = at < 0 ? [] : left.splice(at, 1)
    if (script) given.set(key, script)
  }
  for (const video of slots) {
    give(
      video,
      left.findIndex(({ format }) => format === video.format || format === video.kind),
    )
  }
  for (const video of slots) if (!given.has(video.key)) give(video, 0)
  return given
}

export function draftScripts(draft: CreativeDraft, state = EMPTY_SCRIPT_STATE): DraftScriptRow[] {
  const videos = slotsOf(draft)
  const given = assignDrafts(draft, videos, state)
  return videos.map((video) => {
    const script = given.get(video.key)
    const edit = state.edits[video.key]
    const [hook, body, cta] = edit ?? (script ? linesOf(script) : NO_LINES)
    return {
      ...video,
      angle: script?.angle ?? '',
      hook,
      body,
      cta,
      drafted: Boolean(script ?? edit),
      edited: Boolean(edit),
      seconds: spokenSeconds([hook, body, cta].join(' ')),
      instead: script?.instead,
    }
  })
}

const linesOf = ({ hook, body, callToAction }: Script): ScriptLines => [hook, body, callToAction]

/** Puts the scripts into the plan. Needed after every change of its types, theme or length. */
export function withScripts(draft: CreativeDraft, state: ScriptState): CreativeDraft {
  const scripts = draftScripts(draft, state).map(
    ({ videoIndex, type, hook, body, cta, angle, edited, ai, kind, why }): DraftScript => ({
      videoIndex,
      type,
      hook,
      body,
      cta,
      angle,
      ...(edited && { edited }),
      ...(ai && { pick: kind, why }),
    }),
  )
  return { ...draft, scripts }
}

/** Stores new scripts. `keys` are the videos that they were requested for, or undefined for all. */
export function withDrafts(
  draft: CreativeDraft,
  state: ScriptState,
  answered: readonly Script[],
  keys?: readonly string[],
  keepEdits = false,
): ScriptState {
  const plan = scriptPlanKey(draft)
  const videos = slotsOf(draft)
  const stays = (key: string) => !keys?.includes(key)
  // Includes edits for videos that are no longer in the plan: the operator may add them again.
  const kept = Object.entries(state.edits).filter(([key]) => stays(key))
  const edits = keys || keepEdits ? Object.fromEntries(kept) : {}
  if (!keys || state.plan !== plan) return { drafts: answered, plan, edits }

  const held = assignDrafts(draft, videos, state)
  const fresh = [...answered]
  const drafts = videos.flatMap(
    (video) => (stays(video.key) ? held.get(video.key) : fresh.shift()) ?? [],
  )
  return { drafts: [...drafts, ...fresh], plan, edits }
}

/** Changes one of a script's three lines. */
export function editScriptLine(
  draft: CreativeDraft,
  state: ScriptState,
  key: string,
  index: number,
  value: string,
): ScriptState {
  const row = draftScripts(draft, state).find((script) => script.key === key)
  if (!row) return state
  const line = value.replace(/\s*[\r\n]+\s*/g, ' ')
  const [hook, body, cta] = [row.hook, row.body, row.cta].map((held, at) =>
    at === index ? line : held,
  )
  return { ...state, edits: { ...state.edits, [key]: [hook ?? '', body ?? '', cta ?? ''] } }
}

/** How the service names a product: "Speckle mug, $28", or "Speckle mug" without a price. */
const offerOf = (product: CreativeProduct) =>
  [isUnnamed(product) ? 'Made for you' : product.name, priceWords(product)]
    .filter(Boolean)
    .join(', ')

type Edits = ScriptState['edits']

/** Updates the product's name and price in edited scripts. Everything else in them stays. */
export function withOffer(edits: Edits, product: CreativeProduct, now: CreativeProduct): Edits {
  const [before, offer] = [offerOf(product), offerOf(now)]
  // A name without a price may be part of a sentence, unless a full stop follows it at the start.
  const isOffered = (line: string) => priceWords(product) !== '' || line.startsWith(`${before}.`)
  return mapEdits(edits, (line) => (isOffered(line) ? line.replaceAll(before, () => offer) : line))
}

/** How the service names the last day to order for a theme. Black Friday is its own last day. */
function lastDayOf({ theme }: CreativeDraft) {
  if (theme.id === 'black-friday') return 'On Black Friday.'
  const day = orderByLabel(theme)
  return day ? `Order by ${day}.` : ''
}

/** Updates the last day to order in edited scripts after the theme has changed. */
export function withLastDay(edits: Edits, draft: CreativeDraft, now: CreativeDraft): Edits {
  const [before, last] = [lastDayOf(draft), lastDayOf(now)]
  if (!before || before === last) return edits
  return mapEdits(edits, (line) =>
    line.includes(before) ? line.replace(before, last).trim() : line,
  )
}

const mapEdits = (edits: Edits, told: (line: string) => string): Edits =>
  Object.fromEntries(
    Object.entries(edits).map(([key, [hook, body, cta]]) => [
      key,
      [told(hook), told(body), told(cta)],
    ]),
  )
