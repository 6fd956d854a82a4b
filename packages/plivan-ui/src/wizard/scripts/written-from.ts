import { industryName } from '../../brands/entry/industries.ts'
import { creativeCopy } from '../creative-copy.ts'
import { type CreativeDraft, hasTheme } from '../plan/draft.ts'
import { wordsThatFit } from '../plan/options.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { lookSoundPairs } from './look-sound.ts'
import type { DraftScriptRow } from './script-state.ts'

const { written: COPY } = creativeCopy.scripts

export function writtenFromRows(
  draft: CreativeDraft,
  rows: readonly DraftScriptRow[],
  hasPhoto: boolean,
) {
  const { product, theme, length } = draft
  const types = [...new Set(rows.map(({ label }) => label.toLowerCase()))]
  return [
    { id: 'photo', label: COPY.photo, value: hasPhoto ? COPY.photoOf(product.name) : COPY.noPhoto },
    {
      id: 'item',
      label: COPY.item,
      value: COPY.itemLine(product.name, industryName(product.industry ?? '')),
    },
    { id: 'type', label: COPY.type, value: COPY.typeLine(types) },
    {
      id: 'lookSound',
      label: COPY.lookSound,
      value: COPY.lookSoundLine(lookSoundPairs(draft)),
    },
    { id: 'theme', label: COPY.theme, value: hasTheme(draft) ? theme.label.trim() : COPY.noTheme },
    { id: 'length', label: COPY.length, value: COPY.lengthLine(length, wordsThatFit(length)) },
  ] as const
}

/** "Written from your photo, the product’s page and Christmas" */
export function writtenFromLine(draft: CreativeDraft, hasPhoto: boolean) {
  const { sources, writtenFrom } = PLIVAN_COPY.script
  return writtenFrom(
    [
      hasPhoto && sources.photo,
      sources[knownOf(draft.product)],
      hasTheme(draft) && draft.theme.label.trim(),
    ].filter((part) => part !== false),
  )
}

const knownOf = ({ link, words }: CreativeDraft['product']) =>
  link ? 'page' : words?.trim() ? 'facts' : 'name'
