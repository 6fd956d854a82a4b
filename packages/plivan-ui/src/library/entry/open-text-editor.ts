import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useLocation, useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { openedFacts, type TextEditorRequest, type TextEditorWayIn } from './text-editor-request.ts'

/** What the last opening led to, until the editor shows it. The item is there if it was just read. */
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

/** How the editor of an item was reached. An address that was typed or reloaded leads to it directly. */
export const editorWay = (assetId: string, from: TextEditorWayIn | null) =>
  ledTo?.assetId === assetId && from ? from : 'direct'

/** Read again, the item would keep the operator waiting twice. */
export const editorItem = (assetId: string) => (ledTo?.assetId === assetId ? ledTo.item : null)

/** The editor is there. The next one is reached in a way of its own. */
export function endEditorWay() {
  ledTo = null
}
