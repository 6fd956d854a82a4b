import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { createMemberChoice, useMemberChoice } from './member-choice.ts'

const COPY = CHAT_COPY.side

const PROJECTS_SHOWN = createMemberChoice('chats-projects-shown')
export const useProjectsShown = () => useMemberChoice(PROJECTS_SHOWN)

/** Folds the projects away, for those who never look at them here. */
export function ProjectsHeading() {
  const { on, set } = useProjectsShown()
  const toggle = () =>
    set(!on).catch((error: unknown) =>
      showFailure(error, 'chat_list_projects', () => COPY.projectsKept),
    )
  return (
    <h3 className="px-2.5 pt-4 text-12 font-medium text-ink-4">
      <button
        type="button"
        aria-expanded={on}
        onClick={() => void toggle()}
        className="group/fold flex items-center gap-1 rounded-4 hover:text-ink-2"
      >
        {COPY.projects}
        <Icon
          name={on ? 'chevron-down' : 'chevron-right'}
          size={12}
          className={cn(
            on && 'opacity-0 group-hover/fold:opacity-100 group-focus-visible/fold:opacity-100',
          )}
        />
      </button>
    </h3>
  )
}
