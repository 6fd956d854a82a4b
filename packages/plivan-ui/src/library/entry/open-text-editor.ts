import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useLocation, useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { openedFacts, type TextEditorRequest, type TextEditorWayIn } from './text-editor-request.ts'

/**
 * The item whose editor was last requested, until that editor is on screen. `item` is its row if it
 * is already loaded, else null.
 */
let ledTo: { assetId: string; item: LibraryItem | null } | null = null

interface OpenOptions {
  replace?: boolean
  item?: LibraryItem | null
}

/** Opens the text editor. Every page uses this hook. */
export function useOpenTextEditor() {
  const navigate = useNavigate()
  const { pathname, search } = useLocation()
  return (
    assetId: string,
    request: TextEditorRequest,
    { replace = false, item = null }: OpenOptions = {},
  ) => {
    if (lockHolds('edit', 'open_editor')) return
    // The Library keeps its filters in the query string.
    const isLibrary = pathname === ROUTES.library || pathname.startsWith(`${ROUTES.library}/`)
    const to = { pathname: ROUTES.libraryTextOf(assetId), search: isLibrary ? search : '' }
    ledTo = { assetId, item }
    track('editor_opened', { from: request.from, ...openedFacts(request) })
    void navigate(to, { state: request, replace })
  }
}

/** How the operator reached the editor of an item: `direct` if the address was typed or reloaded. */
export const editorWayIn = (assetId: string, from: TextEditorWayIn | null) =>
  ledTo?.assetId === assetId && from ? from : 'direct'

/** The item's row if it is already loaded, so that the editor need not load it again. Else null. */
export const editorItem = (assetId: string) => (ledTo?.assetId === assetId ? ledTo.item : null)

/**
 * Called once the editor is on screen, so that a later opening is not attributed to the same
 * source.
 */
export function forgetEditorWayIn() {
  ledTo = null
}
