import { useState } from 'react'
import { hasLeftField } from '../../kit/fields/has-left-field.ts'
import { Input } from '../../kit/fields/input.tsx'
import { OWN_WORDS_MAX } from '../plan/draft.ts'

interface OwnWordsFieldProps {
  label: string
  placeholder: string
  className?: string
  onSave: (words: string) => void
}

/** A field for a few words of the operator's own. Leaving it saves them; Escape discards them. */
export function OwnWordsField({ label, placeholder, className, onSave }: OwnWordsFieldProps) {
  const [words, setWords] = useState('')
  return (
    <Input
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- the press before it asked for the field
      autoFocus
      fieldSize="sm"
      aria-label={label}
      placeholder={placeholder}
      maxLength={OWN_WORDS_MAX}
      value={words}
      className={className}
      onChange={({ currentTarget }) => setWords(currentTarget.value)}
      onKeyDown={({ key, currentTarget, nativeEvent }) => {
        if (nativeEvent.isComposing) return
        if (key === 'Enter') currentTarget.blur()
        if (key === 'Escape') onSave('')
      }}
      onBlur={(event) => hasLeftField(event) && onSave(words)}
    />
  )
}
