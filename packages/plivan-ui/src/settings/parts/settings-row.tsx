import type { ReactNode } from 'react'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { ListRow } from '../../kit/tables/row.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'

interface SettingsRowProps {
  icon?: IconName
  tone?: Tone
  title: string
  sub: ReactNode
  /** The control at the right edge. */
  children?: ReactNode
  className?: string
  'data-testid'?: string
}

/** One setting: its name, its current state and its control. */
export const SettingsRow = ({ icon, tone, title, sub, children, ...rest }: SettingsRowProps) => (
  <ListRow
    {...rest}
    leading={
      icon && (
        <TileIcon tone={tone}>
          <Icon name={icon} />
        </TileIcon>
      )
    }
    title={title}
    // Lets whole sentences wrap instead of cutting them off.
    sub={<span className="whitespace-normal">{sub}</span>}
    right={children}
  />
)
