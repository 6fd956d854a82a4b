import type { Project } from '@plivan/contract/records/project.ts'
import { useState } from 'react'
import { useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../kit/layout/tabs.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { projectNeedsYou } from '../../work/reading/side-projects.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { ChatList } from '../chats/chat-list.tsx'
import { NewProjectDialog } from './new-project-dialog.tsx'
import { useNewestCreatives } from './newest-creatives.ts'
import { ProjectCard, ProjectCardSkeleton } from './project-card.tsx'
import {
  filterProjects,
  latestFirst,
  remoteIdsOf,
  ticketsOfProject,
  useOwnTickets,
} from './project-chats.ts'
import { projectCovers } from './project-pictures.ts'
import { PROJECTS_COPY as COPY } from './projects-copy.ts'
import { useFreshProjects, useProjectsStore } from './projects-store.ts'
import { useProjectDialogs } from './use-project-dialogs.tsx'

const PROJECTS_TABS = ['all', 'private', 'shared'] as const
type ProjectsTab = (typeof PROJECTS_TABS)[number]
const PROJECTS_SKELETON_COUNT = 3

const GRID =
  'grid grid-cols-4 gap-x-3 gap-y-6 @max-[1100px]/page:grid-cols-3 @max-[800px]/page:grid-cols-2'

/** All projects, each with its latest pictures. */
export function ProjectsPage() {
  const navigate = useNavigate()
  const [tab, setTab] = useState<ProjectsTab>('all')
  const [search, setSearch] = useState('')
  const [naming, setNaming] = useState(false)
  // Without projects, the page itself offers to create the first one.
  const none = useProjectsStore(({ status, projects }) => status === 'ready' && !projects.length)

  return (
    <div className="flex h-full">
      <ChatList activeId={null} />
      <div className="min-w-0 flex-1 overflow-y-auto px-7 pt-top pb-16">
        <div className="mx-auto max-w-page-wide animate-page-in">
          <PageHead
            title={COPY.title}
            sub={COPY.sub}
            className="mb-3"
            actions={
              <Button variant={none ? 'secondary' : 'primary'} onClick={() => setNaming(true)}>
                <Icon name="plus" />
                {COPY.newProject}
              </Button>
            }
          />
          <Tabs
            value={tab}
            onValueChange={(next) => setTab(PROJECTS_TABS.find((known) => known === next) ?? 'all')}
          >
            <div className="flex items-center gap-4 shadow-hairline-b">
              <TabsList aria-label={COPY.tabs.label} className="flex-1 shadow-none">
                {PROJECTS_TABS.map((name) => (
                  <TabsTrigger key={name} value={name}>
                    {COPY.tabs[name]}
                  </TabsTrigger>
                ))}
              </TabsList>
              <FilterSearch value={search} onValueChange={setSearch} placeholder={COPY.search} />
            </div>
            <TabsContent value={tab} className="pt-5">
              <ShownProjects
                tab={tab}
                search={search}
                onSearchEnd={() => setSearch('')}
                onNew={() => setNaming(true)}
              />
            </TabsContent>
          </Tabs>
        </div>
      </div>
      <NewProjectDialog
        open={naming}
        from="projects_page"
        onOpenChange={setNaming}
        onCreated={({ id }) => void navigate(ROUTES.project(id), { state: { isNew: true } })}
      />
    </div>
  )
}

interface ShownProjectsProps {
  tab: ProjectsTab
  search: string
  onSearchEnd: () => void
  onNew: () => void
}

function ShownProjects({ tab, search, onSearchEnd, onNew }: ShownProjectsProps) {
  const { status, error, errorCode, projects, load } = useFreshProjects()
  const tickets = useOwnTickets()
  const records = useTaskMockStore(({ tasks }) => tasks)
  const creatives = useNewestCreatives()
  const { actions, dialogs } = useProjectDialogs()

  if (status === 'error') {
    return (
      <ErrorState
        title={COPY.loadFailed}
        message={error}
        code={errorCode}
        retryLabel={COPY.retry}
        onRetry={() => void load()}
      />
    )
  }
  if (status !== 'ready') {
    return (
      <ul aria-busy aria-label={COPY.loading} className={GRID}>
        {Array.from({ length: PROJECTS_SKELETON_COUNT }, (_, place) => (
          <ProjectCardSkeleton key={place} />
        ))}
      </ul>
    )
  }
  const inTab = projects.filter((project) => isInTab(project, tab))
  const shown = latestFirst(filterProjects(inTab, search), tickets)
  if (inTab.length === 0) return <NoProjects tab={tab} onNew={onNew} />
  return (
    <>
      {shown.length > 0 ? (
        <ul className={GRID}>
          {shown.map((project) => {
            const own = ticketsOfProject(tickets, project.id)
            return (
              <ProjectCard
                key={project.id}
                project={project}
                covers={projectCovers(creatives, project.id, remoteIdsOf(own))}
                need={projectNeedsYou(own, records)}
                {...actions}
              />
            )
          })}
        </ul>
      ) : (
        <EmptyState
          title={<span className="wrap-anywhere">{COPY.noMatch(search.trim())}</span>}
          action={
            <Button size="sm" onClick={onSearchEnd}>
              {COPY.clearSearch}
            </Button>
          }
        />
      )}
      {dialogs}
    </>
  )
}

const isInTab = ({ visibility }: Project, tab: ProjectsTab) =>
  tab === 'all' || (visibility === 'private') === (tab === 'private')

const NoProjects = ({ tab, onNew }: { tab: ProjectsTab; onNew: () => void }) =>
  tab === 'shared' ? (
    <EmptyState icon={<Icon name="lock" />} title={COPY.emptyShared} />
  ) : (
    <EmptyState
      icon={<Icon name="folder" />}
      title={COPY.empty.title}
      description={COPY.empty.text}
      action={
        <Button variant="primary" onClick={onNew}>
          <Icon name="plus" />
          {COPY.newProject}
        </Button>
      }
    />
  )
