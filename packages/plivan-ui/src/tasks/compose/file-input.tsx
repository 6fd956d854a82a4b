import type { Ref } from 'react'
import { filesOf } from '../model/messages/attachments.ts'

interface FileInputProps {
  /** Calling its `click` opens the file chooser. */
  ref: Ref<HTMLInputElement>
  onFiles: (files: File[]) => void
}

export const FileInput = ({ ref, onFiles }: FileInputProps) => (
  <input
    ref={ref}
    type="file"
    multiple
    hidden
    tabIndex={-1}
    onChange={({ currentTarget }) => {
      const files = filesOf(currentTarget.files)
      // Without this, choosing the same file again would not count as a change.
      currentTarget.value = ''
      if (files.length > 0) onFiles(files)
    }}
  />
)
