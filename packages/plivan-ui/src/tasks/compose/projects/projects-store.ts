import type { Project } from '@plivan/contract/records/project.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../../core/reads/store-read.ts'

interface ProjectsState extends ReadState {
  projects: readonly Project[]
  load: () => Promise<void>
  create: (name: string) => Promise<Project>
}

/** The operator's projects, in which chats are filed. */
export const useProjectsStore = create<ProjectsState>()((_set, _get, store) => {
  const { load, change } = createStoreRead(store, () => api.projects.list())
  return {
    ...UNREAD,
    projects: [],
    load,
    async create(name) {
      const project = await api.projects.create({ name })
      change(({ projects }) => ({ projects: [...projects, project] }))
      return project
    },
  }
})

export function useProjects() {
  const { projects, load } = useProjectsStore()
  useEffect(() => void load(), [load])
  return projects
}
