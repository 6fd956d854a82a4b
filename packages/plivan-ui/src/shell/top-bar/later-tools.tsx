import type { ComponentProps } from 'react'
import { Button } from '../../kit/button.tsx'
import { Icon, type IconName } from '../../kit/icon.tsx'
import { Kbd } from '../../kit/kbd.tsx'

/** Holds the place of a tool that is still to come, in its own size and dimmed. */
const LaterTool = ({ title, ...rest }: ComponentProps<typeof Button> & { title: string }) => (
  <Button variant="ghost" size="icon" aria-disabled title={title} aria-label={title} {...rest} />
)

const laterTool = (icon: IconName, title: string) => () => (
  <LaterTool title={title}>
    <Icon name={icon} size={18} className="size-[18px]!" />
  </LaterTool>
)

export const LaterCredits = laterTool('credit', 'Credits are not shown here yet')
export const LaterAssistant = laterTool('bot', 'The assistant is not ready yet')
export const LaterBell = laterTool('bell', 'Notifications are not ready yet')
export const LaterHelp = laterTool('help', 'Help is not ready yet')

export const LaterSearch = () => (
  <div
    aria-hidden
    title="The search is not ready yet"
    className="flex h-9 w-full items-center gap-2 rounded-10 bg-field px-3 text-13 text-ink-4 opacity-60 inset-shadow-field"
  >
    <Icon name="search" size={16} />
    Search or jump to
    <Kbd className="ml-auto">⌘ K</Kbd>
  </div>
)
