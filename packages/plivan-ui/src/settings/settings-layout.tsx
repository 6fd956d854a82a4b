import { useEffect } from 'react'
import { Link, Outlet, useLocation } from 'react-router'
import { track } from '../core/analytics/track.ts'
import { enterpriseModulesShown, settingsSectionShown } from '../frame/face.ts'
import { PageHead } from '../frame/page-head.tsx'
import { usePlatform } from '../frame/use-face.ts'
import { PageInner } from '../kit/layout/page-frame.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { markedSectionOf, SECTIONS, settingsTabOf } from './sections.ts'
import { SETTINGS_COPY } from './settings-copy.ts'

/** The menu of the settings next to the open section. */
export function SettingsLayout() {
  const platform = usePlatform()
  const { pathname } = useLocation()
  const tab = settingsTabOf(pathname)
  const marked = markedSectionOf(pathname)
  const shown = tab && settingsSectionShown(tab, platform) ? tab : null

  useEffect(() => {
    if (shown) track('settings_tab_viewed', { tab: shown })
  }, [shown])

  return (
    <PageInner width="wide" data-testid="settings-layout" className="@container">
      <PageHead
        title={SETTINGS_COPY.title}
        sub={enterpriseModulesShown(platform) ? SETTINGS_COPY.sub : SETTINGS_COPY.subPersonal}
      />
      {/* Next to the assistant, the page can be narrow even in a wide window. */}
      <div className="grid grid-cols-[200px_minmax(0,1fr)] items-start gap-8 @max-[640px]:grid-cols-1 @max-[640px]:gap-4">
        <nav
          aria-label={SETTINGS_COPY.navLabel}
          data-testid="settings-tabs"
          className="sticky top-top flex flex-col gap-0.5 @max-[640px]:static @max-[640px]:flex-row @max-[640px]:flex-wrap"
        >
          {SECTIONS.filter(({ id }) => settingsSectionShown(id, platform)).map(
            ({ id, to, icon }) => (
              <Link
                key={id}
                to={to}
                aria-current={id === marked ? 'page' : undefined}
                data-testid={`settings-tab-${id}`}
                className="flex h-9 items-center gap-2.5 rounded-sm px-2.5 text-14 font-medium text-ink-2 hover:bg-glass-1 hover:text-ink-1 aria-[current=page]:bg-glass-2 aria-[current=page]:text-ink-1 [&_svg]:text-ink-3 aria-[current=page]:[&_svg]:text-blue @max-[640px]:[&_svg]:hidden"
              >
                <Icon name={icon} />
                {SETTINGS_COPY.tabs[id]}
              </Link>
            ),
          )}
        </nav>
        <Outlet />
      </div>
    </PageInner>
  )
}
