import type { FocusEvent } from 'react'
import { Toaster as Host, type ToasterProps } from 'sonner'
import { useAppearance } from '../../lib/theme.ts'
import { Icon } from '../look/icon.tsx'
import './press-guard.css'
import { TOAST_DURATION_MS } from './toast.tsx'

/**
 * Pages with an element fixed to the bottom of the window set `--toast-lift` to raise the toasts
 * above it.
 */
const LIFT = 'var(--toast-lift, 0px)'
export const TOAST_BOTTOM = `calc(24px + ${LIFT})`
export const TOAST_BOTTOM_MOBILE = `calc(16px + ${LIFT})`

const LOOK = {
  toast:
    'left-1/2 flex min-h-11 w-max max-w-[min(640px,100vw-32px)] -translate-x-1/2 items-center gap-2.5 rounded-md bg-pop px-3.5 py-2.5 font-sans text-ink-1 shadow-pop ring ring-(color:--shade-edge-strong) backdrop-blur-frost',
  icon: 'flex size-[18px] shrink-0 items-center justify-center',
  content: 'min-w-0',
  title: 'text-14',
  // The toast library sets its own colour outside the CSS layers, so only "!" overrides it.
  description: 'text-12 leading-5 text-ink-3!',
  actionButton:
    'animate-[take-no-press_400ms] -my-1 -mr-[5px] ml-1.5 h-[26px] shrink-0 rounded-sm bg-glass-2 px-2.5 text-12 font-medium transition-colors duration-micro hover:bg-glass-3',
  cancelButton:
    '-my-1 ml-1.5 h-[26px] shrink-0 rounded-sm px-2.5 text-12 font-medium text-ink-2 transition-colors duration-micro hover:bg-glass-2 hover:text-ink-1',
}

const ICONS = {
  success: <Icon name="check-circle" className="text-green" />,
  info: <Icon name="info" className="text-blue" />,
  warning: <Icon name="alert" className="text-amber" />,
  error: <Icon name="alert" className="text-red" />,
}

/** Renders the toasts. Each window's frame mounts one. */
export const Toaster = ({ toastOptions, ...settings }: ToasterProps) => (
  <div className="contents" onFocus={(event) => playPointer(event, 'mousemove')} onBlur={leave}>
    <Host
      position="bottom-center"
      offset={{ top: 24, right: 24, left: 24, bottom: TOAST_BOTTOM }}
      mobileOffset={{ bottom: TOAST_BOTTOM_MOBILE }}
      gap={8}
      visibleToasts={3}
      expand
      theme={useAppearance()}
      duration={TOAST_DURATION_MS}
      icons={ICONS}
      toastOptions={{
        unstyled: true,
        ...toastOptions,
        classNames: { ...LOOK, ...toastOptions?.classNames },
      }}
      {...settings}
    />
  </div>
)

/**
 * The toast library keeps a toast while the pointer is over it, but not while it is focused. So
 * focus events are passed on as mouse events.
 */
function playPointer({ target }: FocusEvent, type: 'mousemove' | 'mouseout') {
  const relatedTarget = document.body
  target.dispatchEvent(new MouseEvent(type, { bubbles: true, relatedTarget }))
}

function leave(event: FocusEvent) {
  if (!event.currentTarget.contains(event.relatedTarget)) playPointer(event, 'mouseout')
}
