import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { useUiStore } from '../../frame/ui-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { SUPPORT_COPY } from '../support/support-copy.ts'
import { supportPageAt } from '../support/support-page.ts'
import { supportAvailable, useSupportStore } from '../support/support-store.ts'

interface ContactUsProps {
  /** What the message is about, instead of the page's name. */
  title?: string
  /** The code of the error next to this link, which is sent with the message. */
  code?: string | undefined
  /** "inline" is for use inside a sentence. */
  look?: 'action' | 'button' | 'inline'
  className?: string
  children?: ReactNode
}

/** Opens a new message to our team. */
export function ContactUs({ title, code, look = 'action', className, children }: ContactUsProps) {
  const { pathname } = useLocation()
  const platform = usePlatform()
  const label = children ?? SUPPORT_COPY.contact
  const marks = {
    type: 'button',
    'data-error-code': code,
    onClick: () => {
      const { closePlans, contactUs } = useUiStore.getState()
      // The plans dialog would cover the message form, which opens next to the page.
      closePlans()
      contactUs(supportPageAt(pathname, platform, { title, errorCode: code }))
    },
  } as const

  if (look === 'inline') {
    return (
      <button className={cn('font-medium text-blue-text hover:underline', className)} {...marks}>
        {label}
      </button>
    )
  }
  return (
    <Button
      variant={look === 'button' ? 'secondary' : 'ghost'}
      size={look === 'button' ? 'md' : 'sm'}
      className={className}
      {...marks}
    >
      {look === 'action' && <Icon name="message" />}
      {label}
    </Button>
  )
}

/** Whether the operator can write to our team, which some servers do not offer. */
export const useCanContactUs = () => useSupportStore(supportAvailable)
