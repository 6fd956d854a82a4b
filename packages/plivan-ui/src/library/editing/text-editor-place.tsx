import { useState } from 'react'
import { flushSync } from 'react-dom'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import type { TextEditorHost } from '../entry/text-editor-host.ts'
import type { useLibraryFeed } from '../feed/use-library-feed.ts'
import { deepLinkOf } from '../review/deep-link.ts'
import { markJustSaved } from './just-saved.ts'
import { useSavedTextVersions } from './use-saved-text-versions.ts'

interface TextEditorPlaceProps {
  TextEditor: TextEditorHost
  list: ReturnType<typeof useLibraryFeed>
}

/** Shows the editor over the Library while the address points to it. */
export function TextEditorPlace({ TextEditor, list }: TextEditorPlaceProps) {
  const { items, feed } = list
  const { pathname, search, state } = useLocation()
  const navigate = useNavigate()
  const link = deepLinkOf(pathname)
  const assetId = link?.kind === 'text' ? link.assetId : null
  // The editor's script is loaded on first use.
  const [isWanted, setWanted] = useState(false)
  if (assetId !== null && !isWanted) setWanted(true)
  const { saved } = useSavedTextVersions(items)
  const leave = () => void navigate(ROUTES.library + search, { replace: true })

  return (
    isWanted && (
      <TextEditor
        assetId={assetId}
        state={state}
        listed={items}
        onLeave={leave}
        onSaved={(item, from) => {
          saved(item, from)
          // Rendered synchronously, because the grid keeps its scroll position while a new item is
          // added and can be scrolled only afterwards.
          flushSync(() => feed.placeSaved(item))
          // Scrolls to the new tile, which is the first one. Only visible tiles are rendered.
          document.getElementById('plivan-main')?.scrollTo(0, 0)
          markJustSaved(item.id)
          leave()
        }}
      />
    )
  )
}
