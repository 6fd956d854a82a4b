import type { Ref } from 'react'
import { filesOf } from '../model/messages/attachments.ts'

interface FileInputProps {
  /** Its `click` opens the file window. */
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
      // So that choosing the same file again is a new choice.
      currentTarget.value = ''
      if (files.length > 0) onFiles(files)
    }}
  />
)
