import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { VariantStep } from '@plivan/contract/records/variant.ts'
import { rulesKept } from '../../orders/read-rules.ts'
import type { Shop } from '../shop.ts'
import { type TicketFile, withRun, withVariants } from '../ticket-file.ts'
import { workOfRun } from '../work.ts'
import { finish } from './finishing.ts'
import {
  beginResults,
  linesOf,
  beginNextVersion,
  nextVersion,
  rendered,
  unseenTake,
} from './renders.ts'
import { type Stage, stagesOf, stepsOf } from './stages.ts'
import { notNow, progressNews, runNews, type Turn, turn } from './turn.ts'

/** Queues the run. A stopped one will continue, a new one starts from the beginning. */
export function queueRun(file: TicketFile): Turn {
  const steps = stepsOf([workOfRun(file)])
  const { execution } = file
  const goesOn = canGoOn(file)
  const run = {
    ...IDLE_EXECUTION,
    status: 'queued' as const,
    attempts: execution.attempts + 1,
    // The start time identifies the plan that is run, so a continued run keeps it.
    startedAt: goesOn ? execution.startedAt : null,
    steps,
    step: (goesOn && execution.step) || (steps[0]?.key ?? null),
  }
  const queued = { ...file, variants: goesOn ? file.variants : [], execution: run }
  return turn(queued, runNews(queued, 'execution.queued', 'Waiting to start'))
}

const canGoOn = ({ execution }: TicketFile) =>
  ['cancelled', 'failed', 'pending_capacity'].includes(execution.status) &&
  execution.startedAt !== null

export function startRun(file: TicketFile, at: string): Turn {
  const place = (file.execution.queuePosition ?? 1) - 1
  if (place > 0) {
    const moved = withRun(file, { queuePosition: place })
    return turn(moved, runNews(moved, 'execution.queue_moved', `Number ${place} in line`))
  }
  const started = withRun(file, {
    status: 'running',
    startedAt: at,
    progress: 'Starting',
    queuePosition: null,
    queueReason: null,
    queueNotBefore: null,
    queueTry: null,
    queueTryMax: null,
  })
  return turn(started, runNews(started, 'execution.started', 'The work has started'))
}

/** Does the next piece of a run's work that does not need the operator. */
export function workOn(file: TicketFile, at: string, shop: Shop): Turn {
  const stages = stagesOf(workOfRun(file))
  const stage = stages.find(({ key }) => key === file.execution.step) ?? stages[0]
  if (!stage) return finish(file, at, shop)
  const next = stages[stages.indexOf(stage) + 1]
  const notes = stage === stages[0] ? notesOf(file, shop) : []
  return (
    (stage.makes
      ? makeResults(file, at, stage, shop)
      : readLines(file, [...notes, ...(stage.lines ?? [])])) ??
    (next ? enterStage(file, at, next, shop) : finish(file, at, shop))
  )
}

/** The organisation's rules for its ads, which a run reads first. */
function notesOf(file: TicketFile, shop: Shop) {
  const work = workOfRun(file)
  if (!work) return []
  const { kept, others } = rulesKept(shop.rules(work.product), work)
  return [
    ...(kept.length > 0 ? [`Following your rules: ${kept.join(' · ')}`] : []),
    ...(others.length > 0 ? [`Not following: ${others.join(' · ')}`] : []),
  ]
}

function readLines(file: TicketFile, lines: string[]): Turn | undefined {
  const line = lines[lines.indexOf(file.execution.progress ?? '') + 1]
  return line === undefined ? undefined : report(withRun(file, { progress: line }))
}

const report = (file: TicketFile) => turn(file, progressNews(file))

function enterStage(file: TicketFile, at: string, stage: Stage, shop: Shop): Turn {
  const work = workOfRun(file)
  const results = stage.makes && work ? beginResults(file, at, stage.makes, work, shop) : []
  // When a skipped result is retried, the stage starts again although the other results already
  // exist.
  const missing = results.filter(({ id }) => file.variants.every((variant) => variant.id !== id))
  const begun = { ...file, variants: [...file.variants, ...missing] }
  const progress = stage.makes ? countLine(begun, stage) : (stage.lines?.[0] ?? stage.label)
  return report(withRun(begun, { step: stage.key, progress }))
}

/** "Draw the key frames: 2 of 3" */
function countLine({ variants }: TicketFile, { label, makes }: Stage) {
  const results = variants.filter(({ step }) => step === makes)
  const ready = results.filter(({ status }) => status !== 'rendering').length
  return `${label}: ${Math.min(ready + 1, results.length)} of ${results.length}`
}

/** Renders one result, or starts declined ones again. Returns undefined when all are judged. */
function makeResults(file: TicketFile, at: string, stage: Stage, shop: Shop): Turn | undefined {
  const work = workOfRun(file)
  if (!work) return undefined
  const results = file.variants.filter(({ step }) => step === stage.makes)
  const inWork = results.find(({ status }) => status === 'rendering')
  if (inWork) {
    const ready = rendered(inWork, at, work, shop)
    return afterRender(withVariants(file, [ready]), stage)
  }
  const declined = results.filter(({ status }) => status === 'declined')
  if (declined.length === 0) return results.length === 0 ? undefined : awaitReview(file, stage)
  // Starts them one after the other, so that no two get the same material.
  const begun = declined.reduce((now, variant) => beginNextVersion(now, at, variant, shop), file)
  return report(withRun(begun, { progress: countLine(begun, stage) }))
}

/** Makes failed or skipped results again, from the earliest step at which something is missing. */
export function retry(file: TicketFile, at: string, variantIds: string[], shop: Shop): Turn {
  const work = workOfRun(file)
  const chosen = file.variants.filter(({ id }) => variantIds.includes(id))
  const isOut =
    chosen.length > 0 && chosen.every(({ status }) => status === 'failed' || status === 'skipped')
  const again = chosen.map((variant) => {
    const fresh = work && unseenTake(variant, linesOf(file.variants), work, shop)
    return fresh
      ? { ...nextVersion(variant, at, fresh), name: fresh.title }
      : { ...variant, status: 'rendering' as const, error: null, updatedAt: at }
  })
  const open = withVariants(file, again)
  const stage = stagesOf(work).find(({ makes }) =>
    open.variants.some(({ step, status }) => step === makes && status === 'rendering'),
  )
  if (!stage || !isOut) return notNow('These results are made or being made.')
  const begun = withRun(open, {
    status: 'running',
    gate: null,
    step: stage.key,
    finishedAt: null,
  })
  return turn(begun, runNews(begun, 'execution.started', 'Making it again'))
}

function afterRender(file: TicketFile, stage: Stage): Turn {
  const isRendering = file.variants.some(({ status }) => status === 'rendering')
  const counted = withRun(file, { progress: countLine(file, stage) })
  return isRendering ? report(counted) : (awaitReview(file, stage) ?? report(counted))
}

/** Stops the run when results wait for a verdict. */
function awaitReview(file: TicketFile, { makes }: Stage): Turn | undefined {
  const waiting = file.variants.filter(
    ({ step, status }) => step === makes && (status === 'pending' || status === 'failed'),
  )
  if (waiting.length === 0) return undefined
  const stopped = withRun(file, { status: 'waiting_review', gate: makes ?? null, progress: null })
  const what = makes ? WORDS[makes] : 'Results'
  return turn(
    stopped,
    runNews(stopped, 'execution.waiting_review', `${what} to review: ${waiting.length}`),
  )
}

const WORDS: Record<VariantStep, string> = {
  product_samples: 'Product samples',
  images: 'Pictures',
  keyframes: 'Key frames',
  video: 'Videos',
}
