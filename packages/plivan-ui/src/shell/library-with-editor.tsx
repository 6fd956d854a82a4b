import { loadPart } from '../frame/load-part.tsx'
import { LibraryPage } from '../library/library-page.tsx'

/** Loads when a video is first edited. */
const TextEditor = loadPart(
  async () => (await import('../editor/library-text-editor.tsx')).LibraryTextEditor,
)

export const LibraryWithEditor = () => <LibraryPage TextEditor={TextEditor} />
