import {
  SCRIPT_OWN_TYPE_MAX,
  SCRIPT_PRODUCT_MAX,
  SCRIPTS_FORMATS_MAX,
  type ScriptsRequest,
} from '@plivan/contract/records/creative.ts'
import { industryName } from '../../brands/entry/industries.ts'
import { slugNow } from '../../brands/entry/products-store.ts'
import { creativeCopy } from '../creative-copy.ts'
import { videoKindById } from '../entry/video-kinds.ts'
import { type CreativeDraft, CUSTOM_TYPE, hasTheme } from '../plan/draft.ts'
import { lengthSeconds } from '../plan/options.ts'
import { isOwnFormat } from '../plan/product-types.ts'
import { orderByLabel } from '../plan/theme-days.ts'
import { formatOf } from './script-slots.ts'
import {
  type DraftScriptRow,
  draftScripts,
  EMPTY_SCRIPT_STATE,
  type ScriptState,
} from './script-state.ts'

interface ScriptsAsked {
  /** Requests scripts for these videos only, different from the ones they have. */
  keys?: readonly string[] | undefined
  instruction?: string | undefined
}

export function scriptsRequest(
  draft: CreativeDraft,
  state: ScriptState = EMPTY_SCRIPT_STATE,
  { keys, instruction }: ScriptsAsked = {},
): ScriptsRequest {
  const { product, theme, length } = draft
  const all = draftScripts(draft, state)
  const rows = keys ? all.filter(({ key }) => keys.includes(key)) : all
  const previous = keys ? rows.filter(hasWords).map(previousOf) : []
  const ownTypes = ownTypesOf(draft, rows)
  const orderBy = orderByLabel(theme)
  const industry = product.industry && industryName(product.industry)
  return {
    product: slugNow(product.slug).slice(0, SCRIPT_PRODUCT_MAX),
    formats: rows.map(({ format }) => format),
    ...(ownTypes.length > 0 && { ownTypes }),
    ...(rows.some(isSilent) && { sounds: rows.map(({ lookSound }) => lookSound.sound) }),
    count: Math.max(rows.length, 1),
    seconds: lengthSeconds(length),
    ...(hasTheme(draft) && { theme: theme.label, ...(orderBy && { orderBy }) }),
    ...(industry && { industry }),
    ...(previous.length > 0 && {
      previous,
      instruction: instruction?.trim() || creativeCopy.scripts.anotherTake,
    }),
  }
}

/** The types can add up to more videos than the service writes scripts for at once. */
export const canAskForScripts = (rows: readonly DraftScriptRow[]) =>
  rows.length > 0 && rows.length <= SCRIPTS_FORMATS_MAX

const isSilent = ({ lookSound }: DraftScriptRow) => lookSound.sound === 'none'

const hasWords = ({ hook, body }: DraftScriptRow) => Boolean(hook.trim() && body.trim())

const previousOf = ({ format, angle, hook, body, cta }: DraftScriptRow) => ({
  format,
  angle,
  hook: hook.trim(),
  body: body.trim(),
  callToAction: cta,
})

/** Describes each type that the service does not know from the product. */
function ownTypesOf({ product }: CreativeDraft, rows: readonly DraftScriptRow[]) {
  const described = new Map<string, NonNullable<ReturnType<typeof ownTypeOf>>>()
  for (const row of rows) {
    const own = ownTypeOf(row, product)
    if (own) described.set(own.id, own)
  }
  return [...described.values()]
}

/** Undefined for the product's own formats, which the service knows. */
function ownTypeOf(
  { kind, label }: Pick<DraftScriptRow, 'kind' | 'label'>,
  product: CreativeDraft['product'],
) {
  const words = kind === CUSTOM_TYPE ? label.trim() : videoKindById(kind)?.what
  return words && !isOwnFormat(product, kind)
    ? { id: formatOf(kind), description: words.slice(0, SCRIPT_OWN_TYPE_MAX) }
    : undefined
}
