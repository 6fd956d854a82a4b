import { Link, useLocation } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { createMemberChoice, useMemberChoice } from './member-choice.ts'

const COPY = CHAT_COPY.side

const PROJECTS_SHOWN = createMemberChoice('chats-projects-shown')
export const useProjectsShown = () => useMemberChoice(PROJECTS_SHOWN)

/** Links to all projects and can collapse the list below. */
export function ProjectsHeading({ tabIndex }: { tabIndex: number }) {
  const { pathname } = useLocation()
  const { on, set } = useProjectsShown()
  const toggle = () =>
    set(!on).catch((error: unknown) =>
      showFailure(error, 'chat_list_projects', () => COPY.projectsKept),
    )
  const [icon, label] = on
    ? (['chevron-down', COPY.foldProjects] as const)
    : (['chevron-right', COPY.unfoldProjects] as const)
  return (
    <h3 className="group/fold flex items-center gap-0.5 px-2.5 pt-4 text-12 font-medium text-ink-4">
      <Link
        to={ROUTES.tasksProjects}
        data-row-link
        tabIndex={tabIndex}
        aria-current={pathname === ROUTES.tasksProjects ? 'page' : undefined}
        className="rounded-4 hover:text-ink-2 aria-[current=page]:text-ink-1"
      >
        {COPY.projects}
      </Link>
      <button
        type="button"
        tabIndex={tabIndex}
        aria-expanded={on}
        aria-label={label}
        title={label}
        onClick={() => void toggle()}
        className="flex size-4 items-center justify-center rounded-4 hover:text-ink-2"
      >
        <Icon
          name={icon}
          size={12}
          className={cn(
            on && 'opacity-0 group-focus-within/fold:opacity-100 group-hover/fold:opacity-100',
          )}
        />
      </button>
    </h3>
  )
}
