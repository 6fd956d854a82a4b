import type { Platform } from '@plivan/contract/records/session.ts'
import { Fragment, type KeyboardEvent, useId } from 'react'
import { chatPageName, discoverHome } from '../../frame/face.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { tourCopy } from './tour-copy.ts'

const COPY = tourCopy.welcome

/**
 * The position of the welcome card, also used before it is shown. In a low window the card is
 * placed below the message box, whose button it would otherwise cover.
 */
export const WELCOME_PLACE =
  'fixed right-5 bottom-16 w-[min(372px,calc(100vw-40px))] [@media(height<800px)]:bottom-5'

interface TourWelcomeProps {
  /** Empty if unknown. */
  firstName: string
  onGo: () => void
  onDismiss: () => void
}

/** Offers the tour without blocking the page. */
export function TourWelcome({ firstName, onGo, onDismiss }: TourWelcomeProps) {
  const titleId = useId()
  const platform = usePlatform()

  function closeByKey(event: KeyboardEvent) {
    if (event.key === 'Escape') onDismiss()
  }

  return (
    // Escape closes the card from any of its buttons.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <div
      id="tour-welcome"
      role="dialog"
      aria-labelledby={titleId}
      data-testid="tour-welcome"
      onKeyDown={closeByKey}
      className={cn(
        WELCOME_PLACE,
        'z-30 animate-rise overflow-hidden rounded-lg bg-bg-5 shadow-pop [--surface:var(--color-bg-5)]',
      )}
    >
      <PressGuard>
        <div className="flex items-center justify-center bg-linear-to-b from-blue-tint px-5 pt-10 pb-1 [@media(height<800px)]:hidden">
          {chipsOf(platform).map(({ icon, label }, place) => (
            <Fragment key={label}>
              {place > 0 && <span aria-hidden className="h-px w-3 bg-line-4" />}
              <span className="mx-0.5 flex h-[30px] items-center gap-1.5 rounded-pill bg-glass-2 px-3 text-12 font-medium whitespace-nowrap">
                <Icon name={icon} size={14} className="text-blue-text" />
                {label}
              </span>
            </Fragment>
          ))}
        </div>
        <Button
          size="icon-xs"
          variant="ghost"
          aria-label={COPY.close}
          title={COPY.close}
          data-testid="tour-welcome-close"
          onClick={onDismiss}
          className="absolute top-2.5 right-2.5"
        >
          <Icon name="x" />
        </Button>
        <div className="p-5">
          <h2 id={titleId} data-testid="tour-welcome-title" className="text-18 font-semibold">
            {COPY.title(firstName)}
          </h2>
          <p className="mt-1 text-14 text-ink-2">{COPY.text}</p>
          <div className="mt-4 flex justify-end gap-2">
            <Button variant="ghost" data-testid="tour-welcome-no" onClick={onDismiss}>
              {COPY.later}
            </Button>
            <Button variant="primary" data-testid="tour-welcome-go" onClick={onGo}>
              {COPY.go}
            </Button>
          </div>
        </div>
      </PressGuard>
    </div>
  )
}

/** The stages from the first page to a finished video. */
const chipsOf = (platform: Platform): { icon: IconName; label: string }[] => [
  discoverHome(platform)
    ? { icon: 'home', label: COPY.chips.home }
    : { icon: 'flag', label: COPY.chips.start },
  { icon: 'tasks', label: chatPageName(platform) },
  { icon: 'video', label: COPY.chips.plivan },
]
