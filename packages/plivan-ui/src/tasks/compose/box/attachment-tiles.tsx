import { type ReactNode, type RefObject, useRef } from 'react'
import { NEW_TASK_COPY } from '../../../kit/copy/new-task-copy.ts'
import { hasTile, isProductDraft } from '../drafts/draft-source.ts'
import type { DraftsHandle } from '../drafts/use-drafts-of.ts'
import { AttachmentTile, TILE_WIDTH } from './attachment-tile.tsx'

interface AttachmentTilesProps {
  attachments: DraftsHandle
  disabled: boolean
  /** Receives the focus when the last tile is removed. */
  fieldRef: RefObject<HTMLTextAreaElement | null>
  /** Shown in place of the product while there is none. */
  productPlace: ReactNode
}

/** The product and the files of a new chat. */
export function AttachmentTiles({
  attachments,
  disabled,
  fieldRef,
  productPlace,
}: AttachmentTilesProps) {
  const list = useRef<HTMLUListElement>(null)
  const { drafts, remove, setAnswer, setAnswerText } = attachments
  const product = drafts.find(isProductDraft)
  const files = drafts.filter((draft) => draft !== product && hasTile(draft))

  function removeTile(key: string) {
    const buttons = removeButtonsIn(list.current)
    const place = buttons.findIndex((button) => button === document.activeElement)
    remove(key)
    if (place < 0) return
    requestAnimationFrame(() => {
      const left = removeButtonsIn(list.current)
      const next = left[place] ?? left.at(-1) ?? fieldRef.current
      next?.focus()
    })
  }

  return (
    <ul
      ref={list}
      aria-label={NEW_TASK_COPY.attachments}
      className="-mx-1 flex scroll-px-1 [scrollbar-width:none] items-start gap-3 overflow-x-auto p-1"
    >
      {!product && <li className={TILE_WIDTH}>{productPlace}</li>}
      {[...(product ? [product] : []), ...files].map((draft) => (
        <AttachmentTile
          key={draft.key}
          draft={draft}
          isProduct={draft === product}
          disabled={disabled}
          onRemove={() => removeTile(draft.key)}
          onRole={(role) => setAnswer(draft.key, role)}
          onRoleText={(text) => setAnswerText(draft.key, text)}
        />
      ))}
    </ul>
  )
}

const removeButtonsIn = (list: HTMLElement | null) => [
  ...(list?.querySelectorAll<HTMLButtonElement>('[data-remove]') ?? []),
]
