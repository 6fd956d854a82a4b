import type { Project } from '@plivan/contract/records/project.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { useComposeStore } from '../entry/compose-store.ts'

interface ProjectsState extends ReadState {
  projects: readonly Project[]
  /** Loads the list, unless it is already loaded. `force` loads it again. */
  load: (options?: { force?: boolean }) => Promise<void>
  /** Loads the list again, or joins a request that is already running. */
  refresh: () => Promise<void>
  create: (name: string) => Promise<Project>
  rename: (id: string, name: string) => Promise<Project>
  remove: (id: string) => Promise<void>
}

/** The operator's projects, in which chats are filed. */
export const useProjectsStore = create<ProjectsState>()((_set, get, store) => {
  const { load, refresh, change } = createStoreRead(store, () => api.projects.list())
  return {
    ...UNREAD,
    projects: [],
    load,
    refresh,
    async create(name) {
      const known = new Set(get().projects.map(({ id }) => id))
      const project = await api.projects.create({ name }, known)
      change(({ projects }) => ({
        projects: [...projects.filter(({ id }) => id !== project.id), project],
      }))
      return project
    },
    async rename(id, name) {
      const renamed = await api.projects.rename(id, { name })
      change(({ projects }) => ({
        projects: projects.map((project) => (project.id === id ? renamed : project)),
      }))
      return renamed
    },
    async remove(id) {
      await api.projects.remove(id)
      change(({ projects }) => ({ projects: projects.filter((project) => project.id !== id) }))
    },
  }
})

// Clears the chosen project if it was deleted, here or on another computer: the server would refuse
// a chat in it.
useProjectsStore.subscribe(({ status, projects }) => {
  const { projectId, setProject } = useComposeStore.getState()
  if (status === 'ready' && projectId && !projectById(projects, projectId)) setProject(null)
})

export const projectById = (projects: readonly Project[], id: string | undefined) =>
  projects.find((project) => project.id === id)

export function useProjects() {
  const { projects, load, refresh } = useProjectsStore()
  useEffect(() => void load(), [load])
  // When a colleague is removed in the browser, their projects pass to the owner.
  useReadOnReturn(refresh)
  return projects
}

/** For the project pages, which also show changes made on another computer. */
export function useFreshProjects() {
  const state = useProjectsStore()
  const { load } = state
  useEffect(() => {
    const { status } = useProjectsStore.getState()
    void load({ force: status === 'ready' })
  }, [load])
  return state
}
