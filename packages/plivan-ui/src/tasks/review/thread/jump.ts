import { prefersReducedMotion } from '../../../lib/reduced-motion.ts'

const JUMP_OUTLINE_MS = 1600

/** Shows a result in another message of the chat, or that whole message. */
export function jumpToVersion(from: Element, messageKey: string, variantId?: string) {
  const message = from
    .closest('[data-slot=sheet-body], [data-slot=sheet-content]')
    ?.querySelector(`[data-key="${CSS.escape(messageKey)}"]`)
  const result = variantId && message?.querySelector(`[data-result="${CSS.escape(variantId)}"]`)
  const target = result || message
  if (target instanceof HTMLElement) reveal(target)
}

function reveal(target: HTMLElement) {
  const isTall = target.offsetHeight > window.innerHeight / 2
  target.scrollIntoView({
    block: isTall ? 'start' : 'center',
    behavior: prefersReducedMotion() ? 'instant' : 'smooth',
  })
  target.tabIndex = -1
  target.focus({ preventScroll: true })
  target.animate(
    { boxShadow: ['0 0 0 2px var(--color-focus)', '0 0 0 2px transparent'] },
    { duration: JUMP_OUTLINE_MS },
  )
}
