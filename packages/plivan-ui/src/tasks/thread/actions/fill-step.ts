import { doneFileIds, fileFits, fileSource, zoneFiles } from '../../model/questions/step-files.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { fillStep, stepAnswer, walkNow } from './walk.ts'

/** Picks an option. If several may be picked, a second press removes it again. */
export function pickOption(desk: ThreadDesk, optionId: string) {
  const walk = walkNow(desk)
  if (!walk?.current.options.some(({ id }) => id === optionId)) return
  if (!walk.current.multiSelect) return fillStep(desk, walk, { optionIds: [optionId], text: '' })
  const { optionIds } = stepAnswer(walk)
  const others = optionIds.filter((id) => id !== optionId)
  const isChosen = others.length < optionIds.length
  fillStep(desk, walk, { optionIds: isChosen ? others : [...optionIds, optionId] })
}

export function unpickOption(desk: ThreadDesk) {
  const walk = walkNow(desk)
  if (walk) fillStep(desk, walk, { optionIds: [] })
}

/** Typed text replaces a single pick. */
export function typeAnswer(desk: ThreadDesk, text: string) {
  const walk = walkNow(desk)
  if (!walk) return
  const { id, type, multiSelect } = walk.current
  const replaces = type === 'options' && !multiSelect && text.trim() !== ''
  desk.state.setState(({ reopened }) => ({ reopened: reopened.filter((step) => step !== id) }))
  fillStep(desk, walk, { text, ...(replaces && { optionIds: [] }) })
}

/** Adds a file to the step, replacing the one that it held. Returns whether the file was accepted. */
export function addStepFile(desk: ThreadDesk, [file]: readonly File[]) {
  const walk = walkNow(desk)
  if (!file || walk?.current.type !== 'attach') return false
  const source = fileSource(walk.pending.id, walk.current)
  const fits = fileFits(walk.current, file)
  desk.state.setState({ badFile: fits ? null : source })
  if (!fits) return false
  desk.files.remove(...filesOfStep(desk).map(({ key }) => key))
  desk.files.enqueue([file], { source })
  fillStep(desk, walk, { uploadIds: [] })
  return true
}

/** Empties the step. A file that was added before the chat was closed is only known by its id. */
export function removeStepFile(desk: ThreadDesk) {
  desk.files.remove(...filesOfStep(desk).map(({ key }) => key))
  const walk = walkNow(desk)
  if (walk) fillStep(desk, walk, { uploadIds: [] })
}

/** The files of the current step. */
export function filesOfStep(desk: ThreadDesk) {
  const walk = walkNow(desk)
  return walk ? zoneFiles(desk.files.store.getState().drafts, walk.pending.id, walk.current) : []
}

/** Adds finished uploads to the answer immediately, because the answer outlives the card. */
export function keepStepFiles(desk: ThreadDesk) {
  const walk = walkNow(desk)
  const done = doneFileIds(filesOfStep(desk))
  const isNew = walk && done.some((id) => !stepAnswer(walk).uploadIds.includes(id))
  if (isNew) fillStep(desk, walk, { uploadIds: done })
}
