import { useEffect } from 'react'
import { lazyPart } from '../frame/lazy-part.tsx'
import { LibraryPage } from '../library/library-page.tsx'
import { runWhenIdle } from './analytics/run-when-idle.ts'

const TextEditor = lazyPart(
  async () => (await import('../editor/library-text-editor.tsx')).LibraryTextEditor,
)

/** Loads the editor's large script before the operator first edits a video. */
const loadEditor = () => void TextEditor.load().catch(() => {})

export function LibraryWithEditor() {
  useEffect(() => runWhenIdle(loadEditor, 10_000), [])
  return <LibraryPage TextEditor={TextEditor} />
}
