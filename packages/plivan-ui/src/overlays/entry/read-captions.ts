import {
  LibraryTextCaptionLineSchema,
  LibraryTextCaptionsSchema,
} from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { COLOUR } from './colour.ts'

const LooseSchema = LibraryTextCaptionsSchema.extend({
  k1: z.string().regex(COLOUR),
  k2: z.string().regex(COLOUR),
  lines: z.array(z.unknown()),
})

/** Reads captions from unvalidated data. Invalid lines are dropped. */
export function capsOf(raw: unknown) {
  const caps = LooseSchema.safeParse(raw).data
  if (!caps) return null
  const lines = caps.lines.flatMap(
    (line) => LibraryTextCaptionLineSchema.safeParse(line).data ?? [],
  )
  return { ...caps, lines }
}
