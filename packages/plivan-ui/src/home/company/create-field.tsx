import { type RefObject, useEffect, useRef, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { useComposeStore } from '../../tasks/entry/compose-store.ts'
import { fillRequest } from '../../tasks/entry/recreate-template.ts'
import { HomeField, type HomeFieldHandle } from '../seller/home-field.tsx'
import { COMPANY_COPY } from './company-copy.ts'

const COPY = COMPANY_COPY.create

interface CreateFieldProps {
  /** The page. Files can be dropped anywhere on it. */
  page: RefObject<HTMLElement | null>
}

/** A single line in the page's header that expands into the full field over the page. */
export function HomeCreate2({ page }: CreateFieldProps) {
  const [open, setOpen] = useState(false)
  const words = useComposeStore((compose) => compose.words)
  const field = useRef<HomeFieldHandle>(null)
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined)

  useEffect(() => {
    if (open) field.current?.focus()
  }, [open])
  useEffect(() => {
    const ending = new AbortController()
    page.current?.addEventListener('drop', () => setOpen(true), ending)
    return () => {
      ending.abort()
      clearTimeout(closing.current)
    }
  }, [page])

  return (
    <div className="relative h-13 w-full max-w-[850px] min-w-0 flex-[2]">
      <div
        className={cn(
          'flex h-13 items-center gap-2 rounded-pill bg-bg-3 pr-2 pl-1.5 shadow-card transition-opacity duration-micro',
          open && 'invisible opacity-0',
        )}
      >
        <button
          type="button"
          onClick={() => setOpen(true)}
          className="flex h-10 min-w-0 flex-1 items-center gap-3.5 rounded-pill px-3.5 text-left text-15 text-ink-3 transition-colors duration-micro hover:text-ink-2"
        >
          <Icon name="plus" />
          <span className="truncate">{words.trim() || COPY.placeholder}</span>
        </button>
        {!words.trim() &&
          COPY.ideas.map(({ icon, label, text }) => (
            <Button
              key={label}
              size="sm"
              className="rounded-pill @max-[1152px]:hidden"
              onClick={() => {
                fillRequest(text)
                setOpen(true)
              }}
            >
              <Icon name={icon} />
              {label}
            </Button>
          ))}
        <Button
          variant={words.trim() ? 'primary' : 'secondary'}
          size="icon-round"
          aria-label={COPY.write}
          onClick={() => setOpen(true)}
        >
          <Icon name="arrow-up" />
        </Button>
      </div>
      <div
        role="presentation"
        // Focusable, so that a press on the empty space inside does not close the field.
        tabIndex={-1}
        // The field's own menus count as inside, wherever they are drawn.
        onFocus={() => clearTimeout(closing.current)}
        onBlur={() => {
          clearTimeout(closing.current)
          // The field stays open when the whole window loses the focus, for example to a file
          // dialog.
          closing.current = setTimeout(() => document.hasFocus() && setOpen(false))
        }}
        onKeyDown={(event) => {
          if (event.key === 'Escape' && !event.defaultPrevented) setOpen(false)
        }}
        className={cn(
          'absolute inset-x-0 -top-1 z-20 rounded-xl bg-bg-2 transition-[opacity,translate] duration-panel ease-fast outline-none',
          !open && 'pointer-events-none invisible -translate-y-1 opacity-0',
        )}
      >
        <HomeField ref={field} surface="home_field" dropArea={page} />
      </div>
    </div>
  )
}
