import { useLocation, useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { openedFacts, type TextEditorRequest, type TextEditorWayIn } from './text-editor-request.ts'

/** The item that the last opening led to, until the editor shows it. */
let ledTo: string | null = null

/** The one way to the text editor, from any page. */
export function useOpenTextEditor() {
  const navigate = useNavigate()
  const { pathname, search } = useLocation()
  return (assetId: string, request: TextEditorRequest, { replace = false } = {}) => {
    if (lockHolds('edit', 'open_editor')) return
    // The Library keeps its filters in its address.
    const isLibrary = pathname === ROUTES.library || pathname.startsWith(`${ROUTES.library}/`)
    const to = { pathname: ROUTES.libraryTextOf(assetId), search: isLibrary ? search : '' }
    ledTo = assetId
    track('editor_opened', { from: request.from, ...openedFacts(request) })
    void navigate(to, { state: request, replace })
  }
}

/** How the editor of an item was reached. An address that was typed or reloaded leads to it directly. */
export const editorWay = (assetId: string, from: TextEditorWayIn | null) =>
  ledTo === assetId && from ? from : 'direct'

/** The editor is there. The next one is reached in a way of its own. */
export function endEditorWay() {
  ledTo = null
}
