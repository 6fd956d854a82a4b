import { useEffect } from 'react'
import { lazyPart } from '../frame/lazy-part.tsx'
import { LibraryPage } from '../library/library-page.tsx'
import { runWhenIdle } from './analytics/run-when-idle.ts'

const TextEditor = lazyPart(
  async () => (await import('../editor/library-text-editor.tsx')).LibraryTextEditor,
)

/** Preloads the editor's large script, so that the first edit opens quickly. */
const loadEditor = () => void TextEditor.load().catch(() => {})

export function LibraryWithEditor() {
  useEffect(() => runWhenIdle(loadEditor, 10_000), [])
  return <LibraryPage TextEditor={TextEditor} />
}
