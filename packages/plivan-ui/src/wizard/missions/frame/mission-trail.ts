import { createContext } from 'react'
import { createStore } from 'zustand/vanilla'
import type { MissionPlace } from './mission-step.ts'

interface MissionTrail extends MissionPlace {
  /** Whether the mission has created a ticket. */
  taskCreated: boolean
}

/** The progress of the open mission. */
export const openingTrail = () =>
  createStore<MissionTrail>(() => ({ step: 1, phase: 'form', taskCreated: false }))

/** Shared by the mission's frame, which updates it, and the host, which reports it. */
export const MissionTrailContext = createContext(openingTrail())
