import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { CommandSearch } from '../search/command-search.tsx'
import { TOOLS } from './tools.ts'

/**
 * In a wide window both sides have the same width, so that the search stays centred regardless of
 * the tools. In a narrower window the tools get the remaining room.
 */
export const TopBar = () => (
  <header
    id="plivan-topbar"
    className="col-span-2 grid grid-cols-[auto_min(304px,22vw)_minmax(0,1fr)] items-center gap-4 pr-3 max-md:grid-cols-[min(304px,22vw)_minmax(0,1fr)] xl:grid-cols-[minmax(0,1fr)_min(304px,20vw)_minmax(0,1fr)]"
  >
    <Link
      to={ROUTES.home}
      title={SHELL_COPY.logoTitle}
      aria-label={SHELL_COPY.logoTitle}
      className="justify-self-start truncate rounded-sm px-1 text-14 font-semibold text-ink-2 transition-colors duration-micro hover:text-ink-1 max-md:hidden"
    >
      {SHELL_COPY.product}
    </Link>
    <CommandSearch />
    <div className="flex min-w-0 items-center justify-end gap-1">
      {TOOLS.map((Tool, place) => (
        <Tool key={place} />
      ))}
    </div>
  </header>
)
