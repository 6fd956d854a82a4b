import { useRef } from 'react'
import { Link } from 'react-router'
import { navItems } from '../../frame/nav-items.ts'
import { usePlatform, useProductAds } from '../../frame/use-face.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { ComposeBox } from '../../tasks/compose/box/compose-box.tsx'
import { LATER_COPY, LATER_PAGES } from './later-copy.ts'

/** Holds Home's place: a chat can be started here, and a newcomer learns what the areas are for. */
export function LaterHome() {
  const page = useRef<HTMLDivElement>(null)
  const items = navItems(usePlatform(), useProductAds())
  return (
    <div
      ref={page}
      className="min-h-full animate-page-in bg-home-glow bg-no-repeat px-top pt-13 pb-16"
    >
      <header className="text-center">
        <h1 className="text-32 font-semibold">{LATER_COPY.home.title}</h1>
      </header>
      <div className="mx-auto mt-6 max-w-[760px]">
        <ComposeBox surface="home" source="home" dropArea={page} />
      </div>
      <div className="mx-auto mt-12 grid max-w-page grid-cols-[repeat(auto-fill,minmax(240px,1fr))] gap-3">
        {items.map(
          ({ key, to, icon, label, soonTitle }) =>
            key !== 'home' &&
            soonTitle === undefined && (
              <Link
                key={key}
                to={to}
                className="flex flex-col rounded-14 bg-bg-3 p-5 shadow-card transition-colors duration-micro hover:bg-bg-4"
              >
                <Icon name={icon} size={20} className="text-ink-3" />
                <span className="mt-7 text-14 font-semibold">{label}</span>
                <span className="mt-0.5 text-13 text-ink-3">{LATER_PAGES[key]}</span>
              </Link>
            ),
        )}
      </div>
    </div>
  )
}
