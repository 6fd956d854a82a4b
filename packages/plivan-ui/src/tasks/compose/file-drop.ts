import { type RefObject, useEffect, useEffectEvent, useState } from 'react'
import {
  CHAT_LIBRARY_DRAG_TYPE,
  type DraggedTile,
  readTileDrag,
} from '../../library/entry/tile-drag.ts'

/**
 * The `data-drop` name of the part of the area that files are dropped on, or "area" outside of such
 * parts.
 */
type DropPlace = string

/**
 * Accepts files that are dropped on the area and, with `onTile`, tiles of the Library. Returns the
 * place that they are dragged over, or null.
 */
export function useFileDrop(
  area: RefObject<HTMLElement | null>,
  onFiles: (files: File[], place: DropPlace) => void,
  onTile?: (tile: DraggedTile) => void,
) {
  const [over, setOver] = useState<DropPlace | null>(null)
  const take = useEffectEvent(onFiles)
  const takeTile = useEffectEvent((tile: DraggedTile) => onTile?.(tile))
  const takesTiles = onTile !== undefined

  useEffect(() => {
    const element = area.current
    if (!element) return
    const listening = new AbortController()
    const listen = (type: 'dragover' | 'dragleave' | 'drop', act: (event: DragEvent) => void) =>
      element.addEventListener(type, act, { signal: listening.signal })

    listen('dragover', (event) => {
      const types = event.dataTransfer?.types ?? []
      const isTile = takesTiles && types.includes(CHAT_LIBRARY_DRAG_TYPE)
      if (!isTile && !types.includes('Files')) return
      // Without this, the window would open the dropped file in place of the page.
      event.preventDefault()
      setOver(placeOf(event.target))
    })
    listen('dragleave', ({ relatedTarget }) => {
      if (!(relatedTarget instanceof Node && element.contains(relatedTarget))) setOver(null)
    })
    listen('drop', (event) => {
      const files = [...(event.dataTransfer?.files ?? [])]
      setOver(null)
      const tile = takesTiles && event.dataTransfer && readTileDrag(event.dataTransfer)
      if (tile) {
        event.preventDefault()
        takeTile(tile)
        return
      }
      if (files.length === 0) return
      event.preventDefault()
      take(files, placeOf(event.target))
    })
    return () => listening.abort()
  }, [area, takesTiles])

  return over
}

const placeOf = (target: EventTarget | null) =>
  (target instanceof Element && target.closest<HTMLElement>('[data-drop]')?.dataset.drop) || 'area'
