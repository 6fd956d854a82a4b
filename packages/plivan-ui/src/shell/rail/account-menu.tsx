import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useSession } from '../../core/store/use-session.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Avatar } from '../../kit/look/avatar.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { setAppearance, useAppearance } from '../../lib/theme.ts'

const { account: COPY } = SHELL_COPY

const ACCOUNT = {
  to: ROUTES.settingsAccount,
  icon: 'user',
  label: COPY.account,
  testId: 'account-settings',
} as const
const TEAM = {
  to: ROUTES.settingsTeam,
  icon: 'users',
  label: COPY.team,
  testId: 'account-team',
} as const

/** Rendered inside the rail, so that screen readers find the menu in a landmark. */
export function AccountMenu({ rail }: { rail: HTMLElement | null }) {
  const { user, signOut } = useSession()
  const company = useEnterpriseModules()
  if (!user) return null

  const links = company ? [ACCOUNT, TEAM] : [ACCOUNT]
  const label = user.name || user.email
  // Loads the picture with the session, never from its original address.
  const picture = user.avatar ? getTransport().fileUrl('/api/session/avatar') : undefined
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        title={label}
        data-testid="account-menu"
        className="group my-2.5 flex w-full shrink-0 justify-center transition-transform duration-micro outline-none motion-safe:hover:scale-105 low:my-1.5"
      >
        <Avatar
          name={label}
          // The button takes its name from this label. If the button had its own label, the
          // initials would be announced as well.
          aria-label={COPY.trigger(label)}
          src={picture}
          size="rail"
          data-testid="account-avatar"
          className="outline-offset-2 outline-focus group-focus-visible:outline-2"
        />
      </DropdownMenuTrigger>
      <DropdownMenuContent
        container={rail}
        side="right"
        align="end"
        sideOffset={10}
        className="max-w-nav-pop min-w-56"
      >
        <div className="px-2.5 py-1.5">
          <div data-testid="account-name" className="truncate text-14 font-semibold">
            {label}
          </div>
          <div data-testid="account-email" className="truncate text-12 text-ink-3">
            {user.email}
          </div>
        </div>
        {links.length > 0 && <DropdownMenuSeparator />}
        {links.map(({ to, icon, label: name, testId }) => (
          <DropdownMenuItem key={to} asChild>
            <Link to={to} data-testid={testId}>
              <Icon name={icon} />
              {name}
            </Link>
          </DropdownMenuItem>
        ))}
        <DropdownMenuSeparator />
        <AppearanceChoice />
        <DropdownMenuSeparator />
        <DropdownMenuItem data-testid="sign-out" onSelect={() => void signOut()}>
          <Icon name="log-out" />
          {COPY.signOut}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

const APPEARANCES = ['dark', 'light'] as const

const AppearanceChoice = () => (
  <>
    <DropdownMenuLabel>{COPY.appearance}</DropdownMenuLabel>
    <DropdownMenuRadioGroup value={useAppearance()} aria-label={COPY.appearance}>
      {APPEARANCES.map((appearance) => (
        <DropdownMenuRadioItem
          key={appearance}
          value={appearance}
          data-testid={`appearance-${appearance}`}
          onSelect={() => setAppearance(appearance)}
        >
          {COPY[appearance]}
        </DropdownMenuRadioItem>
      ))}
    </DropdownMenuRadioGroup>
  </>
)
