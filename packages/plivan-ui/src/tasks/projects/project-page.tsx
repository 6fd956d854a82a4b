import type { Project } from '@plivan/contract/records/project.ts'
import { useEffect, useRef } from 'react'
import { Link, useLocation, useNavigate, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { PageBack } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { ChatList } from '../chats/chat-list.tsx'
import { ComposeBox } from '../compose/box/compose-box.tsx'
import { useComposeStore } from '../entry/compose-store.ts'
import { ProjectChats } from './project-chats-list.tsx'
import { ProjectMenu } from './project-menu.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'
import { projectById, useFreshProjects } from './projects-store.ts'
import { useProjectDialogs } from './use-project-dialogs.tsx'

const COPY = PROJECTS_COPY.page

/** One project: its chats, and a message box that starts the next one. */
export function ProjectPage() {
  const { id = '' } = useParams()
  const area = useRef<HTMLDivElement>(null)
  const { status, error, errorCode, projects, load } = useFreshProjects()
  const project = projectById(projects, id)

  return (
    <div className="flex h-full">
      <ChatList activeId={null} />
      <div ref={area} className="min-w-0 flex-1 overflow-y-auto px-7 pt-top pb-16">
        <div key={id} className="mx-auto max-w-[760px] animate-page-in">
          {project ? (
            <OpenProject project={project} area={area} />
          ) : status === 'error' ? (
            <ErrorState
              title={PROJECTS_COPY.loadFailed}
              message={error}
              code={errorCode}
              retryLabel={PROJECTS_COPY.retry}
              onRetry={() => void load()}
            />
          ) : status === 'ready' ? (
            <GoneProject />
          ) : (
            <ProjectLoading />
          )}
        </div>
      </div>
    </div>
  )
}

interface OpenProjectProps {
  project: Project
  area: React.RefObject<HTMLElement | null>
}

function OpenProject({ project, area }: OpenProjectProps) {
  const navigate = useNavigate()
  const { state } = useLocation()
  const { actions, dialogs } = useProjectDialogs(() => void navigate(ROUTES.tasksProjects))
  const isNew = state?.isNew === true
  useEffect(() => {
    if (isNew) useComposeStore.getState().requestFocus()
  }, [isNew])

  return (
    <>
      <header className="mb-5 flex min-h-10 items-center gap-1">
        <PageBack to={ROUTES.tasksProjects} label={COPY.back} />
        <h1 className="line-clamp-2 text-24 font-semibold wrap-anywhere" title={project.name}>
          {project.name}
        </h1>
        <ProjectMenu project={project} placement="page" {...actions} />
      </header>
      <ComposeBox surface="project" project={project} dropArea={area} />
      <ProjectChats projectId={project.id} />
      {dialogs}
    </>
  )
}

const GoneProject = () => (
  <EmptyState
    icon={<Icon name="folder" />}
    title={COPY.gone}
    description={COPY.goneText}
    action={
      <Button asChild>
        <Link to={ROUTES.tasksProjects}>{COPY.back}</Link>
      </Button>
    }
  />
)

const ProjectLoading = () => (
  <div aria-busy aria-label={PROJECTS_COPY.loading}>
    <Skeleton className="mt-2 mb-8 h-5 w-52 rounded-pill" />
    <Skeleton className="h-44 rounded-xl" />
  </div>
)
