import type { ComponentProps } from 'react'
import { Button } from '../../kit/button.tsx'
import { Icon, type IconName } from '../../kit/icon.tsx'

/** Holds the place of a tool that is still to come, in its own size and dimmed. */
const LaterTool = ({ title, ...rest }: ComponentProps<typeof Button> & { title: string }) => (
  <Button variant="ghost" size="icon" aria-disabled title={title} aria-label={title} {...rest} />
)

const laterTool = (icon: IconName, title: string) => () => (
  <LaterTool title={title}>
    <Icon name={icon} size={18} className="size-[18px]!" />
  </LaterTool>
)

export const LaterHelp = laterTool('help', 'Help is not ready yet')
