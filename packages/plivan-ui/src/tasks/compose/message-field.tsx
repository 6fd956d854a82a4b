import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { filesOf } from '../model/messages/attachments.ts'

type MessageFieldProps = ComponentProps<'textarea'> & {
  onWords: (words: string) => void
  /** Receives pasted pictures and other files. */
  onFiles: (files: File[]) => void
}

/** The field of a message box. It grows with its text. */
export const MessageField = ({ onWords, onFiles, className, ...rest }: MessageFieldProps) => (
  <textarea
    onChange={(event) => onWords(event.currentTarget.value)}
    onPaste={(event) => {
      const { clipboardData } = event
      const files = filesOf(clipboardData.files)
      // Word processors and spreadsheets add a picture of the copied text.
      const isWords =
        clipboardData.types.includes('text/html') && clipboardData.getData('text/plain').trim()
      if (files.length === 0 || isWords) return
      event.preventDefault()
      onFiles(files)
    }}
    className={cn(
      'field-sizing-content min-w-0 resize-none bg-transparent text-ink-1 outline-none placeholder:text-ink-4',
      className,
    )}
    {...rest}
  />
)
