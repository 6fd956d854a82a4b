import { doneFileIds, fileFits, fileSource, zoneFiles } from '../../model/questions/step-files.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { fillStep, stepAnswer, walkNow } from './walk.ts'

/** Chooses an option. Where several may be chosen, a second press gives it back. */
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

/** Typed words take the place of a single pick. */
export function typeAnswer(desk: ThreadDesk, text: string) {
  const walk = walkNow(desk)
  if (!walk) return
  const { id, type, multiSelect } = walk.current
  const replaces = type === 'options' && !multiSelect && text.trim() !== ''
  desk.state.setState(({ reopened }) => ({ reopened: reopened.filter((step) => step !== id) }))
  fillStep(desk, walk, { text, ...(replaces && { optionIds: [] }) })
}

/** Gives a file to the step, in place of the one that it held. Tells whether it was taken. */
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

/** The files of the present step. */
export function filesOfStep(desk: ThreadDesk) {
  const walk = walkNow(desk)
  return walk ? zoneFiles(desk.files.store.getState().drafts, walk.pending.id, walk.current) : []
}

/** Notes uploads with the answer as soon as they are through, since it outlives the card. */
export function keepStepFiles(desk: ThreadDesk) {
  const walk = walkNow(desk)
  const done = doneFileIds(filesOfStep(desk))
  const isNew = walk && done.some((id) => !stepAnswer(walk).uploadIds.includes(id))
  if (isNew) fillStep(desk, walk, { uploadIds: done })
}
