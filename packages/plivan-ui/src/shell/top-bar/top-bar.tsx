import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { CommandSearch } from '../search/command-search.tsx'
import { TOOLS } from './tools.ts'

/** Both sides are equally wide, so the search stands in the middle whatever the tools show. */
export const TopBar = () => (
  <header
    id="plivan-topbar"
    className="col-span-2 grid grid-cols-[minmax(0,1fr)_minmax(180px,min(304px,25vw))_minmax(0,1fr)] items-center gap-4 pr-3"
  >
    <Link
      to={ROUTES.home}
      title={SHELL_COPY.logoTitle}
      aria-label={SHELL_COPY.logoTitle}
      className="justify-self-start truncate rounded-sm px-1 text-14 font-semibold text-ink-2 transition-colors duration-micro hover:text-ink-1"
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
