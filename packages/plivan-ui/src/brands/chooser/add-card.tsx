import { type DragEvent, useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { walkCards } from './card-keys.ts'

const COPY = PRODUCTS_COPY.choose

/** Opens the dialog that adds a product, with the picture if one was dropped on the card. */
export function AddCard({ onAdd }: { onAdd: (photo?: File) => void }) {
  const [over, setOver] = useState(false)

  function dragOver(event: DragEvent) {
    if (!event.dataTransfer.types.includes('Files')) return
    event.preventDefault()
    setOver(true)
  }

  function drop(event: DragEvent) {
    event.preventDefault()
    setOver(false)
    onAdd([...event.dataTransfer.files].find(({ type }) => type.startsWith('image/')))
  }

  return (
    <button
      type="button"
      data-card
      onClick={() => onAdd()}
      onKeyDown={walkCards}
      onDragOver={dragOver}
      onDragLeave={() => setOver(false)}
      onDrop={drop}
      className="group flex min-w-0 flex-col rounded-md text-left outline-none"
    >
      <span
        className={cn(
          'mb-1.5 flex aspect-square w-full flex-col items-center justify-center rounded-md border border-dashed border-line-4 ring-offset-2 ring-offset-bg-4 transition-colors duration-micro group-hover:bg-glass-1',
          'group-focus-visible:ring-2 group-focus-visible:ring-focus',
          // The contents ignore the pointer, so that a drag leaves the card only at its edge.
          'pointer-events-none',
          over && 'border-focus bg-blue-tint',
        )}
      >
        <Icon name="plus" className="mb-1.5 text-ink-2" />
        <span className="text-13 font-medium text-ink-1">{COPY.add}</span>
        <span className="text-12 text-ink-3">{COPY.addDrop}</span>
      </span>
      <span className="pointer-events-none text-13 text-ink-1">{COPY.addName}</span>
      <span className="pointer-events-none text-12 text-ink-3">{COPY.addSub}</span>
    </button>
  )
}
