import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { RENAME_COPY } from './rename-copy.ts'
import { useRename } from './rename-item.ts'

const COPY = RENAME_COPY.saved

/** Long enough to read the name and to start changing it. */
const SAVED_NOTE_MS = 9000
const SAVED_NAMES_SHOWN = 3

type Saved = NonNullable<Variant['saved']>

/** An approved result, with the name that it had in the Library before the approval. */
type Approved = Pick<Variant, 'id' | 'saved'>

/** The names under which an approval saved results in the Library. */
export function savedByApprove({ ticket }: TicketSnapshot, approved: readonly Approved[]): Saved[] {
  const savedNow = new Map(ticket.variants.map(({ id, saved }) => [id, saved]))
  return approved.flatMap(({ id, saved: before }) => {
    const saved = savedNow.get(id)
    return saved && saved.name !== before?.name ? saved : []
  })
}

/** Tells the operator under which names results were saved. Returns false if there were none. */
export function announceSaved(saved: readonly Saved[]) {
  const [first] = saved
  if (!first) return false
  if (saved.length === 1) {
    toast.success(COPY.one(first.name), {
      duration: SAVED_NOTE_MS,
      action: {
        label: COPY.rename,
        onClick: () => useRename.getState().open({ id: first.assetId, name: first.name }),
      },
    })
    return true
  }
  const names = saved.slice(0, SAVED_NAMES_SHOWN).map(({ name }) => name)
  toast.success(COPY.many(saved.length), {
    description: COPY.names(names.join(', '), saved.length - names.length),
    duration: SAVED_NOTE_MS,
  })
  return true
}
