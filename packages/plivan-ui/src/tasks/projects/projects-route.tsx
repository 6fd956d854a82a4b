import { useParams } from 'react-router'
import { ProjectPage } from './project-page.tsx'
import { ProjectsPage } from './projects-page.tsx'

/** The page of "/generate/projects" and "/generate/p/:id". */
export const ProjectsRoute = () =>
  useParams().id === undefined ? <ProjectsPage /> : <ProjectPage />
