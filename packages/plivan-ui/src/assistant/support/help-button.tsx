import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SUPPORT_COPY as COPY } from './support-copy.ts'
import { SupportPopover } from './support-popover.tsx'
import { useSupportStore } from './support-store.ts'

/** The top bar's button for help and for messages from our team. */
export function HelpButton() {
  const unread = useSupportStore((state) => state.unread)
  const { pathname } = useLocation()
  useEffect(() => {
    const { activeElement: field } = document
    // The application may change the page when work starts, while the operator is writing here.
    const isWriting = field instanceof HTMLTextAreaElement && field.value !== ''
    if (!isWriting) useUiStore.getState().closeSupport()
  }, [pathname])
  const title = unread > 0 ? COPY.doorWithUnread(COPY.title, unread) : COPY.title

  return (
    <SupportPopover>
      <Button
        variant="ghost"
        size="icon"
        title={title}
        aria-label={title}
        data-testid="help-button"
        data-tour-anchor="help"
        data-unread={unread}
        className="relative shrink-0 data-[state=open]:bg-glass-2"
      >
        <Icon name="help" size={18} className="size-[18px]!" />
        {unread > 0 && (
          <span
            aria-hidden
            className="absolute top-[7px] right-[7px] size-2 rounded-pill bg-blue ring-2 ring-bg-1"
          />
        )}
      </Button>
    </SupportPopover>
  )
}
