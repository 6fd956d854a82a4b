import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { RenderTile } from '../../library/entry/render-tile.tsx'
import { ASSISTANT_COPY as COPY } from '../assistant-copy.ts'
import { useConversation } from '../conversation/conversation-store.ts'
import { useAssistantRenders } from '../conversation/renders.ts'
import { ABOVE_COMPOSER } from './command-menu.tsx'

/** The finished videos and pictures that a message can be about. */
export function RenderPicker({ onPick }: { onPick: (item: LibraryItem) => void }) {
  const items = useAssistantRenders((state) => state.items)
  return (
    <div className={ABOVE_COMPOSER}>
      <h3 className="px-2 pt-1 pb-2 text-12 font-medium text-ink-3">{COPY.attach.title}</h3>
      <div className="grid max-h-72 grid-cols-4 gap-2 overflow-y-auto px-2 pb-2">
        {items.map((item) => (
          <button
            key={item.id}
            type="button"
            title={item.name}
            data-testid="assistant-render"
            aria-label={item.name}
            onClick={() => onPick(item)}
            className="grid h-28 place-items-center overflow-hidden rounded-md bg-glass-1 transition-colors duration-micro hover:bg-glass-3"
          >
            <RenderTile item={item} />
          </button>
        ))}
      </div>
    </div>
  )
}

/** The render that is attached to the next message. */
export const AttachedRender = ({ item }: { item: LibraryItem }) => (
  <div className="m-2 mb-0 flex items-center gap-2.5 rounded-10 bg-glass-1 p-1.5">
    <span className="flex h-9 justify-center overflow-hidden rounded-sm [&_svg]:hidden">
      <RenderTile item={item} />
    </span>
    <span className="min-w-0 flex-1 truncate text-13 font-medium">{item.name}</span>
    <Button
      variant="ghost"
      size="icon-xs"
      aria-label={COPY.titles.takeOff}
      onClick={() => useConversation.setState({ attached: null })}
    >
      <Icon name="x" />
    </Button>
  </div>
)
