import type { ReactNode } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { GoogleMark } from './google-mark.tsx'

/** An error message with its icon, for elements that announce errors themselves. */
export const ErrorText = ({ children }: { children: string }) => (
  <span className="flex items-start gap-1.5">
    <Icon name="alert" size={13} className="mt-[1.5px]" />
    {children}
  </span>
)

export const ErrorLine = ({ message }: { message: string | null }) =>
  message && (
    <InlineError>
      <ErrorText>{message}</ErrorText>
    </InlineError>
  )

interface TextLinkProps {
  onClick: () => void
  disabled?: boolean
  children: ReactNode
}

export const TextLink = ({ onClick, disabled, children }: TextLinkProps) => (
  <button
    type="button"
    disabled={disabled}
    onClick={onClick}
    className="rounded-2 font-medium text-blue-text underline-offset-2 hover:underline disabled:pointer-events-none disabled:opacity-40"
  >
    {children}
  </button>
)

/** Opens in the system browser. */
export const OutTextLink = ({ href, children }: { href: string; children: ReactNode }) => (
  <a
    href={href}
    target="_blank"
    rel="noreferrer"
    className="rounded-2 text-ink-2 underline underline-offset-2 hover:text-ink-1"
  >
    {children}
  </a>
)

export const GoogleButton = ({ onClick }: { onClick: () => void }) => (
  <>
    <Button type="button" size="lg" block className="gap-2.5" onClick={onClick}>
      <GoogleMark />
      {AUTH_COPY.google}
    </Button>
    <div className="mb-0.5 flex items-center gap-3 text-13 text-ink-3 before:h-px before:grow before:bg-line-2 after:h-px after:grow after:bg-line-2">
      {AUTH_COPY.or}
    </div>
  </>
)

export const LeadIcon = ({ name }: { name: IconName }) => (
  <TileIcon tone="blue">
    <Icon name={name} />
  </TileIcon>
)

interface AroundProps {
  words: { before?: string; after: string }
  children: ReactNode
}

/** A sentence around an emphasised value. */
export const Around = ({ words, children }: AroundProps) => (
  <>
    {words.before}
    <b className="font-medium break-words text-ink-1">{children}</b>
    {words.after}
  </>
)

interface ResendButtonProps {
  resendIn: number
  busy: boolean
  onClick: () => void
}

export const ResendButton = ({ resendIn, busy, onClick }: ResendButtonProps) => (
  <Button
    type="button"
    variant="ghost"
    size="lg"
    className="px-3 tabular-nums"
    disabled={busy || resendIn > 0}
    onClick={onClick}
  >
    {resendIn > 0 ? AUTH_COPY.check.resendIn(resendIn) : AUTH_COPY.check.resend}
  </Button>
)
