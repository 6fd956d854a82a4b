import { PRODUCT_SIZE_MAX, PRODUCT_SIZES_MAX } from '@plivan/contract/records/product.ts'
import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Chip, Chips } from '../../kit/fields/chip.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import { sizesWithDraft } from './sizes.ts'

const COPY = PRODUCTS_COPY.sizes

interface SizesFieldProps {
  id: string
  sizes: readonly string[]
  onChange: (sizes: readonly string[]) => void
  /** The size that is being typed. */
  draft: string
  onDraftChange: (draft: string) => void
  disabled?: boolean
}

export function SizesField(props: SizesFieldProps) {
  const { id, sizes, onChange, draft, onDraftChange, disabled = false } = props
  const input = useRef<HTMLInputElement>(null)
  const [open, setOpen] = useState(false)
  const isFull = sizes.length >= PRODUCT_SIZES_MAX
  const isTyping = !isFull && (open || sizes.length === 0)

  function commit() {
    if (draft.trim()) onChange(sizesWithDraft(sizes, draft))
    onDraftChange('')
  }
  const leave = useLeaving(() => {
    if (document.activeElement === input.current) return
    commit()
    setOpen(false)
  })

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    // Enter would submit the whole form.
    event.preventDefault()
    commit()
  }

  return (
    <Chips className="min-h-8">
      {sizes.map((size) => (
        <Chip
          key={size}
          disabled={disabled}
          removeLabel={COPY.removeSize(size)}
          onRemove={() => onChange(sizes.filter((other) => other !== size))}
        >
          {size}
        </Chip>
      ))}
      {isTyping && (
        <Input
          ref={input}
          id={id}
          fieldSize="sm"
          value={draft}
          maxLength={PRODUCT_SIZE_MAX}
          placeholder={COPY.sizePlaceholder}
          disabled={disabled}
          autoComplete="off"
          className="h-8 w-36 rounded-pill px-3"
          onChange={(event) => onDraftChange(event.currentTarget.value)}
          onFocus={() => setOpen(true)}
          onBlur={leave}
          onKeyDown={onKeyDown}
        />
      )}
      {isFull ? (
        <span className="text-12 text-ink-3">{COPY.sizesFull}</span>
      ) : (
        <Chip
          dashed
          // The field's label points here while there is no input. The chip still keeps its own
          // name.
          id={isTyping ? undefined : id}
          aria-label={isTyping ? COPY.addAnotherSize : COPY.addSize}
          icon={<Icon name="plus" />}
          disabled={disabled}
          // Keeps the focus in the input, so that the typed size is not added twice.
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => {
            commit()
            setOpen(true)
            requestAnimationFrame(() => input.current?.focus())
          }}
        >
          {isTyping ? COPY.addAnotherSize : COPY.addSize}
        </Chip>
      )}
    </Chips>
  )
}

/**
 * Calls `onLeft` after the field has lost the focus. If a press elsewhere took the focus, it waits
 * for that press to end: a new chip would otherwise move the pressed button away before the click.
 */
function useLeaving(onLeft: () => void) {
  const [left, setLeft] = useState(false)
  const act = useEffectEvent(() => {
    setLeft(false)
    onLeft()
  })
  useEffect(() => {
    if (!left) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const actSoon = () => {
      timer = setTimeout(act)
    }
    const listening = new AbortController()
    const once = { once: true, signal: listening.signal }
    if (document.querySelector(':active')) {
      window.addEventListener('pointerup', actSoon, once)
      window.addEventListener('pointercancel', actSoon, once)
    } else actSoon()
    return () => {
      listening.abort()
      clearTimeout(timer)
    }
  }, [left])
  return () => setLeft(true)
}
