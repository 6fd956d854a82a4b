import type { Script } from '@plivan/contract/records/creative.ts'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { priceWords } from '../../brands/entry/price-words.ts'
import type { CreativeDraft, DraftScript } from '../plan/draft.ts'
import { spokenSeconds } from '../plan/options.ts'
import { orderByLabel } from '../plan/theme-days.ts'
import { scriptPlanKey, type ScriptSlot, slotsOf } from './script-slots.ts'

/** The opening, the middle and the last line. */
type ScriptLines = readonly [hook: string, body: string, cta: string]

/** What the service has written for the plan, and what the operator made of it. */
export interface ScriptState {
  drafts: readonly Script[]
  /** The plan that they were written for, or null before any were. */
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
  /** Somebody has written it, the service or the operator. */
  drafted: boolean
  edited: boolean
  /** How long it takes to speak. */
  seconds: number
  /** What the service will show in another way than the type promises. */
  instead: string | undefined
}

const NO_LINES: ScriptLines = ['', '', '']

/** Gives each video a script: of its own type first, then of whatever is left. */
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

/** Puts the scripts on the plan, which must follow every change of its types, theme or length. */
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

/** Takes in what the service wrote. `keys` are the videos that it was asked for, or all of them. */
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
  // Also those of videos that were taken out of the plan: they may come back.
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

/** How the service names a product: "Speckle mug, $28". */
const offerOf = (product: CreativeProduct) =>
  priceWords(product) && `${product.name}, ${priceWords(product)}`

type Edits = ScriptState['edits']

/** Edited scripts offer the product as it is now. All other words in them stay. */
export function withOffer(edits: Edits, product: CreativeProduct, now: CreativeProduct): Edits {
  const [before, offer] = [offerOf(product), offerOf(now)]
  if (!before || !offer) return edits
  return inEdits(edits, (line) => line.replaceAll(before, () => offer))
}

/** How the service names the last day to order for a theme. On Black Friday itself people buy. */
function lastDayOf({ theme }: CreativeDraft) {
  if (theme.id === 'black-friday') return 'On Black Friday.'
  const day = orderByLabel(theme)
  return day ? `Order by ${day}.` : ''
}

/** Edited scripts tell the last day of the theme that the plan has now. */
export function withLastDay(edits: Edits, draft: CreativeDraft, now: CreativeDraft): Edits {
  const [before, last] = [lastDayOf(draft), lastDayOf(now)]
  if (!before || before === last) return edits
  return inEdits(edits, (line) =>
    line.includes(before) ? line.replace(before, last).trim() : line,
  )
}

const inEdits = (edits: Edits, told: (line: string) => string): Edits =>
  Object.fromEntries(
    Object.entries(edits).map(([key, [hook, body, cta]]) => [
      key,
      [told(hook), told(body), told(cta)],
    ]),
  )
