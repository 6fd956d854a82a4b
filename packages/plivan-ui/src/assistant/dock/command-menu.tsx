import { cn } from '../../lib/cn.ts'
import { ASSISTANT_COPY as COPY } from '../assistant-copy.ts'
import type { SLASH_COMMANDS } from '../skills/slash-commands.ts'

/** Places a menu above the composer, in the same width. */
export const ABOVE_COMPOSER =
  'absolute inset-x-4 bottom-full z-10 mb-2 animate-pop-in rounded-md bg-pop p-[5px] shadow-pop backdrop-blur-frost'

interface CommandMenuProps {
  commands: readonly (typeof SLASH_COMMANDS)[number][]
  marked: number
  onPick: (command: string) => void
}

export const CommandMenu = ({ commands, marked, onPick }: CommandMenuProps) => (
  <ul aria-label={COPY.commands} className={ABOVE_COMPOSER}>
    {commands.map(({ command, text }, at) => (
      <li key={command}>
        <button
          type="button"
          aria-current={at === marked || undefined}
          // Keeps the focus and the cursor in the field.
          onPointerDown={(event) => event.preventDefault()}
          onClick={() => onPick(command)}
          className={cn(
            'flex h-8 w-full items-center gap-3 rounded-sm px-2.5 text-left text-13 hover:bg-glass-2',
            at === marked && 'bg-glass-2',
          )}
        >
          <span className="w-24 shrink-0 font-medium">{command}</span>
          <span className="min-w-0 flex-1 truncate text-ink-3">{text}</span>
          {at === marked && <span className="text-11 text-ink-3">{COPY.enter}</span>}
        </button>
      </li>
    ))}
  </ul>
)
