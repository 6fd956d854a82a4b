import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useLocation, useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { openedFacts, type TextEditorRequest, type TextEditorWayIn } from './text-editor-request.ts'

/**
 * The item whose editor was asked for last, until that editor is on screen. `item` is its row if
 * that was just read, else null.
 */
let ledTo: { assetId: string; item: LibraryItem | null } | null = null

interface OpenOptions {
  replace?: boolean
  item?: LibraryItem | null
}

/** The one way to the text editor, from any page. */
export function useOpenTextEditor() {
  const navigate = useNavigate()
  const { pathname, search } = useLocation()
  return (
    assetId: string,
    request: TextEditorRequest,
    { replace = false, item = null }: OpenOptions = {},
  ) => {
    if (lockHolds('edit', 'open_editor')) return
    // The Library keeps its filters in its address.
    const isLibrary = pathname === ROUTES.library || pathname.startsWith(`${ROUTES.library}/`)
    const to = { pathname: ROUTES.libraryTextOf(assetId), search: isLibrary ? search : '' }
    ledTo = { assetId, item }
    track('editor_opened', { from: request.from, ...openedFacts(request) })
    void navigate(to, { state: request, replace })
  }
}

/**
 * How the operator reached the editor of an item: `direct` for an address that was typed or
 * reloaded.
 */
export const editorWayIn = (assetId: string, from: TextEditorWayIn | null) =>
  ledTo?.assetId === assetId && from ? from : 'direct'

/**
 * The item's row if it was just read, so that the operator does not wait for it a second time. Else
 * null.
 */
export const editorItem = (assetId: string) => (ledTo?.assetId === assetId ? ledTo.item : null)

/** Called once the editor is on screen, so that this way in does not count for a later opening. */
export function forgetEditorWayIn() {
  ledTo = null
}
