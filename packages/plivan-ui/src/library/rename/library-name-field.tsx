import { LIBRARY_RENAME_MAX } from '@plivan/contract/records/library-name.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type KeyboardEvent, useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { hasLeftField } from '../../kit/fields/has-left-field.ts'
import { Input } from '../../kit/fields/input.tsx'
import { takeEscape } from '../../kit/layers/take-escape.ts'
import { takesText } from '../../kit/watch/key-targets.ts'
import { cn } from '../../lib/cn.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { RENAME_COPY } from './rename-copy.ts'
import { fitsLibraryName, givenLibraryName, renameLibraryItem } from './rename-item.ts'

const COPY = RENAME_COPY.field

interface LibraryNameFieldProps {
  item: LibraryItem
  /**
   * Called once. `byKey` is true if Enter or Escape ended the editing and nothing else has taken
   * the focus since.
   */
  onDone: (byKey: boolean) => void
  className?: string
}

/** Replaces an item's name with a text field while the operator edits it. */
export function LibraryNameField({ item, onDone, className }: LibraryNameFieldProps) {
  const field = useRef<HTMLInputElement>(null)
  const hintId = useId()
  const [typed, setTyped] = useState(item.name)
  const [saving, setSaving] = useState(false)
  const ended = useRef(false)
  const name = givenLibraryName(typed)
  const isTooLong = !fitsLibraryName(name)

  useEffect(() => {
    const frame = requestAnimationFrame(() => field.current?.select())
    return () => cancelAnimationFrame(frame)
  }, [])

  function end(byKey: boolean) {
    if (ended.current) return
    ended.current = true
    onDone(byKey)
  }

  const onEscape = useEffectEvent(() => end(true))
  useEffect(() => (saving ? undefined : takeEscape(() => onEscape())), [saving])

  async function save(byKey: boolean) {
    // A field that is disabled or removed loses the focus, which must not save a second time.
    if (ended.current || saving) return
    if (name === '' || name === item.name) return end(byKey)
    if (isTooLong) return byKey ? undefined : end(false)
    setSaving(true)
    try {
      await renameLibraryItem(item.id, name)
      const now = document.activeElement
      // If the operator has moved on to another field in the meantime, the focus stays there.
      end(byKey && (now === document.body || now === field.current))
    } catch (error) {
      showFailure(error, 'library_rename', RENAME_COPY.failed)
      setSaving(false)
      requestAnimationFrame(() => {
        if (!takesText(document.activeElement)) field.current?.focus()
      })
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    // The tile and the view around the field have their own keyboard shortcuts.
    event.stopPropagation()
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) void save(true)
  }

  return (
    <span data-library-name-field className={cn('flex min-w-0 flex-col gap-1', className)}>
      <Input
        ref={field}
        fieldSize="sm"
        aria-label={COPY.label}
        aria-describedby={hintId}
        aria-invalid={isTooLong}
        maxLength={Math.max(LIBRARY_RENAME_MAX, item.name.length)}
        value={typed}
        disabled={saving}
        onChange={({ target }) => setTyped(target.value)}
        onKeyDown={onKeyDown}
        onBlur={(event) => void (hasLeftField(event) && save(false))}
      />
      <span
        id={hintId}
        className={cn('truncate text-12 font-normal', isTooLong ? 'text-red-text' : 'text-ink-3')}
      >
        {isTooLong ? COPY.tooLong(LIBRARY_RENAME_MAX) : saving ? COPY.saving : COPY.hint}
      </span>
    </span>
  )
}
