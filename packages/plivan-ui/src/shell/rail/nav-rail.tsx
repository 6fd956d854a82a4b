import { useState } from 'react'
import { Link, useLocation } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { discoverHome } from '../../frame/face.ts'
import { footNavItems, navItems } from '../../frame/nav-items.ts'
import { activeNavKey } from '../../frame/pages.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { usePlatform, useProductAds } from '../../frame/use-face.ts'
import { useFirstRun } from '../../home/entry/use-first-run.ts'
import { ProductIcon } from '../../kit/look/marks.tsx'
import { AccountMenu } from './account-menu.tsx'
import { useLastChat } from './last-chat.ts'
import { useNavCounts } from './nav-counts.ts'
import { RailItem } from './rail-item.tsx'
import { SetupRing } from './setup-ring.tsx'

/** The main navigation at the left edge of the window. */
export function NavRail() {
  const active = activeNavKey(useLocation().pathname)
  const counts: Partial<Record<string, number>> = useNavCounts()
  const platform = usePlatform()
  const items = navItems(platform, useProductAds())
  // The first-steps card on Home also links to the connections, so the ring is hidden while the
  // card is shown.
  const cardShows = useFirstRun({ load: false }).startHere && !discoverHome(platform)
  const lastChat = useLastChat()
  const [rail, setRail] = useState<HTMLElement | null>(null)

  return (
    <nav
      ref={setRail}
      id="plivan-rail"
      aria-label="Primary"
      className="row-span-2 flex min-h-0 w-rail flex-col px-1.5 pt-[max(12px,var(--plivan-titlebar-inset,0px))]"
    >
      <Link
        to={ROUTES.home}
        title={SHELL_COPY.logoTitle}
        aria-label={SHELL_COPY.logoTitle}
        data-testid="rail-logo"
        className="mb-2 shrink-0 self-center rounded-md transition-transform duration-micro motion-safe:hover:scale-105 low:hidden"
      >
        <ProductIcon size={40} />
      </Link>
      <div className="flex min-h-0 flex-auto fade-while-more scrollbar-none flex-col overflow-y-auto">
        {items.map((item) => (
          <RailItem
            key={item.key}
            item={item}
            active={item.key === active}
            count={counts[item.key]}
            lastChat={lastChat}
          />
        ))}
      </div>
      {!cardShows && <SetupRing />}
      {footNavItems().map((item) => (
        <RailItem key={item.key} item={item} active={item.key === active} />
      ))}
      <AccountMenu rail={rail} />
    </nav>
  )
}
