import { useRef } from 'react'
import { Chip } from '../../../kit/fields/chip.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { useScrollEdges } from '../../../kit/watch/scroll-edges.ts'
import { cn } from '../../../lib/cn.ts'
import { COMPOSE_COPY as COPY } from './compose-copy.ts'

interface ComposeIdeasProps {
  disabled: boolean
  onPick: (text: string) => void
}

/** Suggests texts to start a chat with. */
export function ComposeIdeas({ disabled, onPick }: ComposeIdeasProps) {
  const row = useRef<HTMLDivElement>(null)
  const { before, after, scroll } = useScrollEdges(row, COPY.ideas)
  return (
    <div className="relative">
      <div
        ref={row}
        role="group"
        aria-label={COPY.ideasLabel}
        className={cn(
          'flex [scrollbar-width:none] gap-2 overflow-x-auto',
          before && 'mask-l-from-[calc(100%-88px)] mask-l-to-[calc(100%-36px)]',
          after && 'mask-r-from-[calc(100%-88px)] mask-r-to-[calc(100%-36px)]',
        )}
      >
        {COPY.ideas.map(({ icon, text }) => (
          <Chip
            key={text}
            icon={<Icon name={icon} />}
            disabled={disabled}
            onClick={() => onPick(text)}
            className="shrink-0"
          >
            {text}
          </Chip>
        ))}
      </div>
      {before && <Arrow direction={-1} onPress={scroll} />}
      {after && <Arrow direction={1} onPress={scroll} />}
    </div>
  )
}

interface ArrowProps {
  direction: -1 | 1
  onPress: (direction: -1 | 1) => void
}

/** For the pointer only. With the keyboard, moving the focus scrolls the row. */
const Arrow = ({ direction, onPress }: ArrowProps) => (
  <button
    type="button"
    tabIndex={-1}
    aria-hidden
    title={direction < 0 ? COPY.ideasEarlier : COPY.ideasMore}
    onClick={() => onPress(direction)}
    className={cn(
      'absolute top-0 flex size-8 items-center justify-center rounded-pill bg-bg-5 text-ink-2 shadow-pop hover:text-ink-1',
      direction < 0 ? 'left-0' : 'right-0',
    )}
  >
    <Icon name={direction < 0 ? 'chevron-left' : 'chevron-right'} size={14} />
  </button>
)
