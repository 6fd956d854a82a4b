import { useState } from 'react'
import { ContextMenu, ContextMenuLine } from '../src/kit/layers/context-menu.tsx'
import { DropdownMenuSeparator } from '../src/kit/layers/menu.tsx'

export function PartMenu({ defaultOpen }: { defaultOpen?: true }) {
  const [at, setAt] = useState(defaultOpen ? { x: 60, y: 60 } : null)
  const close = () => setAt(null)
  return (
    <>
      <button
        type="button"
        onContextMenu={(event) => {
          event.preventDefault()
          setAt({ x: event.clientX, y: event.clientY })
        }}
        className="rounded-sm bg-glass-2 px-8 py-4 text-13"
      >
        Press the other button here
      </button>
      {at && (
        <ContextMenu
          at={at}
          title="Part 2"
          detail="Playhead at 00:04.4"
          onClose={() => !defaultOpen && close()}
        >
          <ContextMenuLine icon="split" keys="S" onSelect={close}>
            Split here
          </ContextMenuLine>
          <ContextMenuLine icon="copy" keys="Ctrl D" onSelect={close}>
            Duplicate
          </ContextMenuLine>
          <ContextMenuLine icon="scan" why="It would be shorter than 0.5 s" onSelect={close}>
            End the part here
          </ContextMenuLine>
          <DropdownMenuSeparator />
          <ContextMenuLine icon="trash" keys="Del" variant="destructive" onSelect={close}>
            Delete part
          </ContextMenuLine>
        </ContextMenu>
      )}
    </>
  )
}
