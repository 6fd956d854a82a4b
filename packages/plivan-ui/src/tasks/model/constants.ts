import type { ExecutionStatus } from '@plivan/contract/records/execution.ts'
import type { AnalysisState } from '@plivan/contract/records/request.ts'
import type { VariantStatus, VariantStep } from '@plivan/contract/records/variant.ts'
import { MINUTE } from '../../lib/times.ts'

// The steps of results. A run waits for a review at the gate of the same name.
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
/** The planner is at work on the request. */
export const PLANNING: readonly AnalysisState[] = ['pending', 'analysing']

/** The statuses of results that the operator approved. */
export const APPROVED: readonly VariantStatus[] = ['approved', 'done']
/** The statuses of results that the run continues without. */
export const OUT: readonly VariantStatus[] = ['skipped', 'failed']

/** The longest note of a change request, and of words at a review, in characters. */
export const NOTE_MAX = 2000
/** How long an approval can be taken back before it is sent. */
export const APPROVE_UNDO_MS = 5000
/** When held approvals are tried again while another verdict is on its way. */
export const HELD_RETRY_MS = 500

/** How long finished work stays in the generating panel. */
export const READY_WINDOW_MS = 30 * MINUTE
/** How often its rows look at the clock. */
export const GENERATING_CLOCK_MS = 15_000
/** Opening a chat this soon after its start does not close the panel. */
export const JUST_MADE_MS = 5000
/** The most answers that a row of the generating panel offers. */
export const ROW_OPTIONS = 3

/** The most frames that a storyboard shows. */
export const MAKING_STORYBOARD_FRAMES = 4
/** The most projects listed beside the chats. */
export const SIDE_PROJECTS_MAX = 5
/** The longest title that a chat takes from its first words. */
export const TASK_TITLE_MAX = 90
/** The most files that another page may pass to a new chat. */
export const START_FILES_MAX = 20
/** The newest events that a history reads. */
export const HISTORY_EVENTS_MAX = 2000
/** How often its running steps look at the clock. */
export const HISTORY_CLOCK_MS = 1000

/** The start of a message's id until the server has confirmed the message. */
export const LOCAL_MESSAGE_PREFIX = 'local-'
/** A shorter answer to a question with options is sent only after the operator was asked. */
export const UNCLEAR_MIN_CHARS = 2
/** So is a single word of at most this many characters. */
export const UNCLEAR_WORD_MAX = 3

/** A line of a request names the product of an attached photo between these two texts. */
export const OWN_PRODUCT_HEAD = 'Product: '
export const OWN_PRODUCT_TAIL = ' (in the attached photo)'
