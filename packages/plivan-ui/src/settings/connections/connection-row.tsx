import { Link } from 'react-router'
import { Button, type ButtonVariant } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PlatformMark } from '../../kit/look/platform-mark.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { trackConnectionAction } from '../entry/track-connection.ts'
import type { ConnectionAction, ConnectionLine } from './connection-lines.ts'
import { CONNECTIONS_COPY as COPY } from './connections-copy.ts'

interface ConnectionRowProps {
  line: ConnectionLine
  /** True until the server has responded. */
  loading: boolean
  onPress: (action: ConnectionAction) => void
}

/** States and actions are aligned in columns. In narrow windows they wrap below the name. */
export const ConnectionRow = ({ line, loading, onPress }: ConnectionRowProps) => (
  <li
    data-testid={`connection-${line.id}`}
    data-state={line.state}
    className="col-span-full grid min-h-19 grid-cols-subgrid items-center gap-y-2 border-line-1 px-5 py-3.5 not-first:border-t"
  >
    <PlatformMark id={line.id} name={line.name} />
    <div className="min-w-0 @max-[640px]:col-span-2">
      <div className="truncate text-14 font-semibold">{line.name}</div>
      <div title={line.sub} className="line-clamp-2 text-13 text-ink-3">
        {line.sub}
      </div>
    </div>
    <div className="@max-[640px]:col-start-2">
      {line.state && <State state={line.state} />}
      {!line.state && loading && <Skeleton className="h-5 w-22.5" />}
    </div>
    <div className="flex min-w-26 justify-end gap-1">
      {line.actions?.map((action) => (
        <Action
          key={action.kind}
          action={action}
          state={line.state}
          onPress={() => {
            report(line.id, action)
            onPress(action)
          }}
        />
      ))}
    </div>
  </li>
)

function report(id: ConnectionLine['id'], action: ConnectionAction) {
  if (id === 'google' || id === 'tiktok') return
  trackConnectionAction({
    provider: id,
    action: action.kind,
    surface: 'connections_row',
    destination: 'href' in action ? 'website_console' : 'in_app',
  })
}

type StateProps = { state: NonNullable<ConnectionLine['state']> }

function State({ state }: StateProps) {
  const words = COPY.states[state]
  switch (state) {
    case 'connected':
    case 'builtIn':
      return (
        <Badge tone="green">
          <Icon name="check" />
          {words}
        </Badge>
      )
    case 'refused':
      return (
        <Badge tone="red">
          <Icon name="alert" />
          {words}
        </Badge>
      )
    case 'notConnected':
      return <span className="text-13 text-ink-3">{words}</span>
    case 'askAdmin':
      return (
        <span title={COPY.askAdminHint} className="text-13 text-ink-3">
          {words}
        </span>
      )
  }
}

interface ActionProps {
  action: ConnectionAction
  state: ConnectionLine['state']
  onPress: () => void
}

function Action({ action, state, onPress }: ActionProps) {
  const label = COPY.actions[action.kind]
  const variant = variantOf(action, state)
  // Aligns the end of a ghost button's label with the edge of the other buttons.
  const place = variant === 'ghost' ? '-mr-3' : ''
  const title = 'hint' in action ? action.hint : undefined
  const look = { variant, size: 'sm', onClick: onPress, className: place, title } as const
  if ('href' in action) {
    return (
      <OutLink href={action.href} {...look}>
        {label}
        <Icon name="external" />
      </OutLink>
    )
  }
  return 'to' in action ? (
    <Button asChild {...look}>
      <Link to={action.to}>{label}</Link>
    </Button>
  ) : (
    <Button {...look}>{label}</Button>
  )
}

/** At most one action per row is emphasised, and only if the operator has to do something. */
function variantOf(action: ConnectionAction, state: ConnectionLine['state']): ButtonVariant {
  if (action.kind === 'connect') return 'primary'
  if (action.kind !== 'manage') return 'secondary'
  return state === 'refused' && 'href' in action ? 'secondary' : 'ghost'
}
