import type { ExecutionStatus } from '@plivan/contract/records/execution.ts'
import type { AnalysisState } from '@plivan/contract/records/request.ts'
import type { VariantStatus, VariantStep } from '@plivan/contract/records/variant.ts'
import { MINUTE } from '../lib/times.ts'

// The steps whose results the operator reviews. Each has a gate of the same name, where the run
// waits for the review.
export const SAMPLE_STEP = 'product_samples' satisfies VariantStep
export const IMAGE_STEP = 'images' satisfies VariantStep
export const KEYFRAME_STEP = 'keyframes' satisfies VariantStep
/** The last gate of a run that makes videos. */
export const VIDEO_LAST_GATE = 'video' satisfies VariantStep

// The steps of a run, grouped by what they make. A key may end in a number, as in "images-2".
export const IDEA_GATES: ReadonlySet<string> = new Set(['research', SAMPLE_STEP])
export const FRAME_KEYS: ReadonlySet<string> = new Set([KEYFRAME_STEP, IMAGE_STEP])
export const VIDEO_KEYS: ReadonlySet<string> = new Set(['videos', VIDEO_LAST_GATE])

/** A run in these states locks the message box. One that waits for an answer does not. */
export const EXECUTION_BUSY: readonly ExecutionStatus[] = ['queued', 'running', 'pending_capacity']
/** In these states, the planner is working on the request. */
export const PLANNING: readonly AnalysisState[] = ['pending', 'analysing']

/** The statuses of results that the operator approved. */
export const APPROVED: readonly VariantStatus[] = ['approved', 'done']
/** The statuses of results that the run continues without. */
export const OUT: readonly VariantStatus[] = ['skipped', 'failed']

/** How long finished work stays in the generating panel. */
export const READY_WINDOW_MS = 30 * MINUTE
/** How often the rows of the generating panel are updated with the current time. */
export const GENERATING_CLOCK_MS = 15_000
/** The most answers that a row of the generating panel offers. */
export const ROW_OPTIONS = 3

/** The most frames that a storyboard shows. */
export const MAKING_STORYBOARD_FRAMES = 4
/** The most projects listed beside the chats. */
export const SIDE_PROJECTS_MAX = 5
/** The most files that another page may pass to a new chat. */
export const START_FILES_MAX = 20
