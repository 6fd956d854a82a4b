import { LIBRARY_RENAME_MAX } from '@plivan/contract/records/library-name.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { fitsCharacters } from '@plivan/contract/records/shared.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { isMetaQuery } from '../../settings/entry/connections.ts'
import { RENAME_COPY as COPY } from './rename-copy.ts'

export type RenameTarget = Pick<LibraryItem, 'id' | 'name'>

interface RenameState {
  /** The item to rename; null closes the window. */
  target: RenameTarget | null
  /** The last renamed item, so that lists can update their rows. */
  renamed: LibraryItem | null
  open: (target: RenameTarget) => void
  close: () => void
}

const NOTHING = { target: null, renamed: null }

export const useRename = create<RenameState>()((set) => ({
  ...NOTHING,
  open: ({ id, name }) => set({ target: { id, name } }),
  close: () => set({ target: null }),
}))

onSignOut(() => useRename.setState(NOTHING))

/** The typed text as the name to save. If it is empty, the item keeps its old name. */
export const givenLibraryName = (typed: string) => typed.trim().replace(/\s+/g, ' ')

export const fitsLibraryName = fitsCharacters(LIBRARY_RENAME_MAX)

/** Renames an item everywhere it is shown. Rejects if the server refuses the name. */
export async function renameLibraryItem(id: string, name: string) {
  const renamed = await api.library.rename(id, name)
  // The window may already be open for another item.
  useRename.setState(({ target }) => ({ renamed, target: target?.id === id ? null : target }))
  followRenameInChats(renamed)
  void renameItsAds(renamed)
}

/** Updates the name in open chats, which list their results. */
export function followRenameInChats(item: LibraryItem) {
  const { snapshots, tickets, updateSnapshot } = usePlivan.getState()
  for (const snapshot of Object.values(snapshots)) {
    const { id } = snapshot.ticket
    const isOwnChat =
      item.ticketId !== null && (id === item.ticketId || tickets[id]?.remoteId === item.ticketId)
    const changed = withNewName(snapshot, item, isOwnChat)
    if (changed !== snapshot) updateSnapshot(id, () => changed)
  }
}

function withNewName(snapshot: TicketSnapshot, item: LibraryItem, isOwnChat: boolean) {
  const { variants } = snapshot.ticket
  const renamed = variants.map((variant) => {
    const { saved } = variant
    const isMeant = saved?.assetId === item.id || (isOwnChat && variant.id === item.variantId)
    return saved && isMeant && saved.name !== item.name
      ? { ...variant, saved: { ...saved, name: item.name, renamed: true } }
      : variant
  })
  return renamed.every((variant, place) => variant === variants[place])
    ? snapshot
    : { ...snapshot, ticket: { ...snapshot.ticket, variants: renamed } }
}

/** Also renames the item's ads. If that fails, the item still keeps its new name. */
async function renameItsAds({ id }: LibraryItem) {
  const source = 'library_rename_ads'
  try {
    const { failed, reason } = await api.library.renameAds(id)
    // Data and Home list the ads by name.
    void queryClient.invalidateQueries({ predicate: isMetaQuery })
    if (failed > 0) toast.warning(COPY.ads.kept(failed, reason ?? ''), { source })
  } catch (error) {
    toast.warning(COPY.ads.unknown(errorMessage(error)), { source, error })
  }
}
