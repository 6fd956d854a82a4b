import type { RefObject } from 'react'
import { SHELL_COPY } from '../frame/shell-copy.ts'
import { Button } from '../kit/buttons/button.tsx'
import { focusArea } from '../kit/layers/focus-area.ts'
import { focusOpenChat } from '../tasks/entry/focus-chat.ts'

interface SkipToPageProps {
  page: RefObject<HTMLElement | null>
}

/** Lets keyboard users skip the rail and the top bar. Hidden until focused. */
export const SkipToPage = ({ page }: SkipToPageProps) => (
  <Button
    type="button"
    variant="primary"
    onClick={() => {
      if (!focusOpenChat() && page.current) focusArea(page.current)
    }}
    className="fixed top-2 left-1/2 z-50 -translate-x-1/2 not-focus-visible:sr-only"
  >
    {SHELL_COPY.skip}
  </Button>
)
