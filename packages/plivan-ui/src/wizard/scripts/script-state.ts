import type { Script } from '@plivan/contract/records/creative.ts'
import type { CreativeDraft, DraftScript } from '../plan/draft.ts'
import { spokenSeconds } from '../plan/options.ts'
import { scriptPlanKey, type ScriptSlot, slotsOf } from './script-slots.ts'

/** The opening, the middle and the last line. */
type ScriptLines = readonly [hook: string, body: string, cta: string]

/** What the service has written for the plan, and what the operator made of it. */
export interface ScriptState {
  drafts: readonly Script[]
  /** The plan that they were written for, or null before any were. */
  plan: string | null
  /** By the key of a slot. */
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

/** Gives each slot a script: of its own type first, then of whatever is left. */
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
  for (const slot of slots) {
    give(
      slot,
      left.findIndex(({ format }) => format === slot.format || format === slot.kind),
    )
  }
  for (const slot of slots) if (!given.has(slot.key)) give(slot, 0)
  return given
}

export function draftScripts(draft: CreativeDraft, state = EMPTY_SCRIPT_STATE): DraftScriptRow[] {
  const slots = slotsOf(draft)
  const given = assignDrafts(draft, slots, state)
  return slots.map((slot) => {
    const script = given.get(slot.key)
    const edit = state.edits[slot.key]
    const [hook, body, cta] = edit ?? (script ? linesOf(script) : NO_LINES)
    return {
      ...slot,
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

/** Takes in what the service wrote. `keys` are the slots that it was asked for, or all of them. */
export function withDrafts(
  draft: CreativeDraft,
  state: ScriptState,
  answered: readonly Script[],
  keys?: readonly string[],
  keepEdits = false,
): ScriptState {
  const plan = scriptPlanKey(draft)
  const slots = slotsOf(draft)
  const stays = ({ key }: ScriptSlot) => !keys?.includes(key)
  const kept = slots.filter(stays).flatMap(({ key }) => {
    const lines = state.edits[key]
    return lines ? [[key, lines] as const] : []
  })
  const edits = keys || keepEdits ? Object.fromEntries(kept) : {}
  if (!keys || state.plan !== plan) return { drafts: answered, plan, edits }

  const held = assignDrafts(draft, slots, state)
  const fresh = [...answered]
  const drafts = slots.flatMap((slot) => (stays(slot) ? held.get(slot.key) : fresh.shift()) ?? [])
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
