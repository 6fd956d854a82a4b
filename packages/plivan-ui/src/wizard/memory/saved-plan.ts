import { ScriptSchema } from '@plivan/contract/records/creative.ts'
import { PRODUCT_SOURCES, ProductFormatSchema } from '@plivan/contract/records/product.ts'
import { z } from 'zod'
import {
  AI_PICK_TYPE,
  CREATIVE_TEXT_IDS,
  type CreativeDraft,
  CUSTOM_TYPE,
  DEFAULT_TEXT,
  NO_THEME,
} from '../plan/draft.ts'
import { notesWithMusic } from '../plan/music-mood.ts'
import {
  CREATIVE_LAYOUTS,
  CREATIVE_LENGTHS,
  CREATIVE_RESOLUTIONS,
  DEFAULT_RESOLUTION,
} from '../plan/options.ts'
import { productTypesFor } from '../plan/product-types.ts'
import { hasLines } from '../scripts/script-length.ts'
import { EMPTY_SCRIPT_STATE, type ScriptState, withScripts } from '../scripts/script-state.ts'
import type { WizardState } from '../state/wizard-state.ts'

const WIZARD_STATE_VERSION = 2
/** Earlier versions started every plan with this theme, whether or not the operator wanted it. */
const PRESET_THEME_ID = 'trend'

/** Saved when there is no plan to restore. */
const NO_SAVED_PLAN = { v: WIZARD_STATE_VERSION, draft: null }
export const NO_SAVED_PLAN_TEXT = JSON.stringify(NO_SAVED_PLAN)

/** The plan as it is saved on the server. An untouched plan is not saved. */
export const serializeWizard = ({ draft, scripts, touched }: WizardState) =>
  touched ? JSON.stringify({ v: WIZARD_STATE_VERSION, draft, scripts }) : NO_SAVED_PLAN_TEXT

/**
 * Whether a plan contains any text, such as scripts or notes. Choices alone are quickly made again.
 */
export const isWritten = ({ scripts, notes, text, theme, types }: CreativeDraft) =>
  scripts.some(hasLines) ||
  notes.trim() !== '' ||
  text.id === 'custom' ||
  theme.custom === true ||
  types.some(({ id }) => id === CUSTOM_TYPE)

const text = z.string()
const optionalText = text.optional().catch(undefined)
const optionalNumber = z.number().optional().catch(undefined)

const SavedProductSchema = z.object({
  slug: text,
  name: text,
  imageUrl: text.nullable().catch(null),
  isNew: z.literal(true).optional().catch(undefined),
  position: optionalNumber,
  link: optionalText,
  category: optionalText,
  industry: optionalText,
  description: optionalText,
  words: optionalText,
  price: optionalNumber,
  currency: optionalText,
  source: z.enum(PRODUCT_SOURCES).optional().catch(undefined),
  createdAt: optionalText,
  formats: z.array(ProductFormatSchema).optional().catch([]),
})

const idsOf = (options: readonly { id: string }[]) => options.map(({ id }) => id)

const SavedDraftSchema = z.object({
  product: SavedProductSchema,
  kind: z.enum(['video', 'image']),
  count: z.number().catch(0),
  types: z.array(z.object({ id: text, label: text, n: z.number().min(0) })),
  theme: z.object({
    id: text,
    label: optionalText,
    custom: z.literal(true).optional().catch(undefined),
  }),
  length: z.enum(idsOf(CREATIVE_LENGTHS)),
  layout: z.enum(idsOf(CREATIVE_LAYOUTS)),
  resolution: z.enum(CREATIVE_RESOLUTIONS).catch(DEFAULT_RESOLUTION),
  text: z.object({ id: z.enum(CREATIVE_TEXT_IDS), words: text }).catch(DEFAULT_TEXT),
  notes: text.catch(''),
  aiPick: z.boolean().catch(true),
  /** Earlier versions had a separate field for the music. */
  musicMood: optionalText,
})

function parseSavedDraft(value: unknown): CreativeDraft | undefined {
  const { data } = SavedDraftSchema.safeParse(value)
  if (!data) return undefined
  const { musicMood, theme, notes, count, ...saved } = data
  const { id, label = id, custom } = theme
  return {
    ...saved,
    count: Math.max(count, 0),
    theme: { id, label, ...(custom && { custom }) },
    scripts: [],
    notes: musicMood ? notesWithMusic(notes, musicMood) : notes,
  }
}

const LinesSchema = z.tuple([text, text, text])
const SavedScriptsSchema = z.object({
  drafts: z.array(z.unknown()).catch([]),
  plan: text.nullable().catch(null),
  edits: z.record(text, z.unknown()).catch({}),
})

/** Drops written scripts whose plan is unknown. The operator's own edits are always kept. */
function parseScriptState(value: unknown): ScriptState {
  const { data } = SavedScriptsSchema.safeParse(value)
  if (!data) return EMPTY_SCRIPT_STATE
  const drafts = data.drafts.flatMap((script) => ScriptSchema.safeParse(script).data ?? [])
  const edits = Object.entries(data.edits).flatMap(([key, lines]) => {
    const { data: read } = LinesSchema.safeParse(lines)
    return read ? [[key, read] as const] : []
  })
  const isWritten = data.plan !== null && drafts.length > 0
  return {
    drafts: isWritten ? drafts : [],
    plan: isWritten ? data.plan : null,
    edits: Object.fromEntries(edits),
  }
}

const SavedSchema = z.object({
  v: z.number().catch(0),
  draft: z.unknown(),
  scripts: z.unknown(),
  /** Earlier versions also saved the chat that was created from the plan. */
  task: z.object({ ticketId: text }).optional().catch(undefined),
})

/** Reads a saved value, of this version or an earlier one. */
export function parseSavedWizard(value: unknown) {
  const { data } = SavedSchema.safeParse(value)
  const draft = parseSavedDraft(data?.draft)
  if (!data || !draft) return undefined
  const scripts = parseScriptState(data.scripts)
  const { theme } = draft
  const isPreset = !theme.custom && theme.id === PRESET_THEME_ID
  const wasNotChosen = data.v < WIZARD_STATE_VERSION && !data.task && isPreset
  const plan = withAiPickRow(wasNotChosen ? { ...draft, theme: NO_THEME } : draft)
  return { draft: withScripts(plan, scripts), scripts }
}

function withAiPickRow(draft: CreativeDraft): CreativeDraft {
  const { product, kind, types } = draft
  const [first] = productTypesFor(product, kind, { aiPick: true })
  if (first?.id !== AI_PICK_TYPE || types.some(({ id }) => id === AI_PICK_TYPE)) return draft
  return { ...draft, aiPick: true, types: [{ id: first.id, label: first.label, n: 0 }, ...types] }
}
