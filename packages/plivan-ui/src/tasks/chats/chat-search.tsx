import { useEffect, useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CHAT_COPY } from './chats-copy.ts'

const COPY = CHAT_COPY.side

interface ChatSearchProps {
  words: string
  onWords: (words: string) => void
  onEnd: () => void
}

/** Searches chats by title. */
export function ChatSearch({ words, onWords, onEnd }: ChatSearchProps) {
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => field.current?.focus(), [])
  return (
    <div className="relative -ml-2.5 flex-1">
      <Icon
        name="search"
        size={14}
        className="pointer-events-none absolute top-2 left-2.5 text-ink-3"
      />
      <Input
        ref={field}
        fieldSize="sm"
        value={words}
        aria-label={COPY.search}
        onChange={(event) => onWords(event.currentTarget.value)}
        onKeyDown={(event) => event.key === 'Escape' && onEnd()}
        className="px-8"
      />
      <Button
        type="button"
        variant="ghost"
        size="icon-xs"
        aria-label={COPY.stopSearch}
        title={COPY.stopSearch}
        onClick={onEnd}
        className="absolute top-px right-px"
      >
        <Icon name="x" />
      </Button>
    </div>
  )
}
