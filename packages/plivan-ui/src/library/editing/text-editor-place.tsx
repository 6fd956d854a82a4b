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

/** Opens the editor over the Library as long as the address says so. */
export function TextEditorPlace({ TextEditor, list }: TextEditorPlaceProps) {
  const { items, feed } = list
  const { pathname, search, state } = useLocation()
  const navigate = useNavigate()
  const link = deepLinkOf(pathname)
  const assetId = link?.kind === 'text' ? link.assetId : null
  // The script of the editor loads with its first use.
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
          // The grid stays where it is while something new comes, and can be scrolled only afterwards.
          flushSync(() => feed.placeSaved(item))
          // Only tiles in sight are drawn, and the new one comes first.
          document.getElementById('plivan-main')?.scrollTo(0, 0)
          markJustSaved(item.id)
          leave()
        }}
      />
    )
  )
}
