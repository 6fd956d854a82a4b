import type { Project } from '@plivan/contract/records/project.ts'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { CHAT_COPY } from '../chats/chats-copy.ts'
import { ProjectMenu, type ProjectMenuActions } from './project-menu.tsx'

const NEEDS_YOU = CHAT_COPY.side.needsYouDot

interface ProjectCardProps extends ProjectMenuActions {
  project: Project
  /** The URLs of the pictures. */
  covers: readonly string[]
  /** Whether a chat of the project waits for the operator. */
  need: boolean
}

export const ProjectCard = ({ project, covers, need, ...actions }: ProjectCardProps) => (
  <li className="group relative min-w-0">
    <Link to={ROUTES.project(project.id)} className="block rounded-md">
      <Cover covers={covers} />
      <span className="mt-2 flex items-center gap-2">
        <span className="truncate text-14 text-ink-1" title={project.name}>
          {project.name}
        </span>
        {need && <StatusDot tone="amber" label={NEEDS_YOU} title={NEEDS_YOU} />}
      </span>
    </Link>
    <ProjectMenu
      project={project}
      {...actions}
      className="unseen absolute top-2 right-2 group-focus-within:seen group-hover:seen data-[state=open]:seen"
    />
  </li>
)

const Cover = ({ covers }: { covers: readonly string[] }) => (
  <span className="grid aspect-4/3 auto-cols-fr grid-flow-col gap-0.5 overflow-hidden rounded-md bg-glass-2 transition-shadow duration-micro group-hover:shadow-edge-strong">
    {covers.length === 0 ? (
      <span className="flex items-center justify-center text-ink-3">
        <Icon name="folder" size={22} />
      </span>
    ) : (
      // Several videos may start with the same picture.
      [...new Set(covers)].map((cover) => (
        <CdnImg
          key={cover}
          src={cover}
          alt=""
          drawn="fluid"
          // The subject of an ad is usually in the upper third.
          className="size-full min-w-0 animate-fade-in object-cover object-[50%_33%]"
        />
      ))
    )}
  </span>
)

/** As tall as the card that replaces it. */
export const ProjectCardSkeleton = () => (
  <li aria-hidden>
    <Skeleton className="aspect-4/3 rounded-md" />
    <Skeleton className="mt-3 mb-1 h-2.5 w-28 rounded-pill" />
  </li>
)
