import {
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useId,
} from 'react'
import { createPortal } from 'react-dom'
import { cn } from '../../lib/cn.ts'
import { Icon, type IconName } from '../look/icon.tsx'
import { focusBack, rememberOpener } from './focus-back.ts'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuShortcut,
  DropdownMenuTrigger,
} from './menu.tsx'

interface ContextMenuProps {
  /** The pointer's position in the window, in px. */
  at: { x: number; y: number }
  /** The name of the item that the menu is for. */
  title: string
  detail?: string
  onClose: () => void
  /** `ContextMenuLine`s, or any rows of a dropdown menu. */
  children: ReactNode
}

/**
 * A menu at the pointer, open while it is rendered. Callers render it on `contextmenu`, which
 * Shift+F10 also triggers.
 */
export function ContextMenu({ at, title, detail, onClose, children }: ContextMenuProps) {
  const titleId = useId()
  const detailId = useId()
  const close = useEffectEvent(onClose)
  useEffect(() => {
    const onResize = () => close()
    window.addEventListener('resize', onResize)
    return () => window.removeEventListener('resize', onResize)
  }, [])

  function onKeyDown(event: KeyboardEvent) {
    // Keeps the key from triggering shortcuts of the page.
    event.stopPropagation()
    if (event.key === 'Tab') onClose()
  }

  return (
    <DropdownMenu open modal={false} onOpenChange={onClose} key={`${at.x} ${at.y}`}>
      {createPortal(
        <DropdownMenuTrigger asChild>
          <span aria-hidden className="fixed" style={{ left: at.x, top: at.y }} />
        </DropdownMenuTrigger>,
        document.body,
      )}
      <DropdownMenuContent
        ref={rememberFocus}
        aria-labelledby={titleId}
        aria-describedby={detail && detailId}
        align="start"
        loop
        onKeyDown={onKeyDown}
        onContextMenu={swallow}
        onCloseAutoFocus={giveFocusBack}
        className="w-67"
      >
        <div className="px-2.5 pt-1.5 text-13">
          <div id={titleId} title={title} className="truncate font-semibold text-ink-1">
            {title}
          </div>
          {detail && (
            <div id={detailId} className="text-12 text-ink-3 tabular-nums">
              {detail}
            </div>
          )}
        </div>
        <DropdownMenuSeparator />
        {children}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** Used as a ref, because refs are set before the menu takes the focus. */
const rememberFocus = (menu: HTMLElement | null) => rememberOpener({ currentTarget: menu })

const swallow = (event: MouseEvent) => event.preventDefault()

function giveFocusBack(event: Event) {
  // If a press outside the menu has already moved the focus, it stays there.
  if (document.activeElement === document.body) focusBack({}).onCloseAutoFocus(event)
  event.preventDefault()
}

interface ContextMenuLineProps {
  icon: IconName
  /** The keyboard shortcut, as text. */
  keys?: string
  /** Why the action is unavailable. */
  why?: string | null
  variant?: 'default' | 'destructive'
  onSelect: () => void
  children: ReactNode
}

export const ContextMenuLine = ({
  icon,
  keys,
  why,
  variant,
  onSelect,
  children,
}: ContextMenuLineProps) => (
  <DropdownMenuItem
    variant={variant}
    // Stays focusable, so that the reason can be read.
    aria-disabled={Boolean(why)}
    onSelect={why ? (event) => event.preventDefault() : onSelect}
    className={cn(why && 'items-start')}
  >
    <Icon name={icon} className={cn(why && 'mt-px opacity-40')} />
    <span className="min-w-0 flex-1">
      <span className={cn(why && 'opacity-40')}>{children}</span>
      {why && <span className="block text-12 text-ink-3">{why}</span>}
    </span>
    {keys && !why && <DropdownMenuShortcut>{keys}</DropdownMenuShortcut>}
  </DropdownMenuItem>
)
