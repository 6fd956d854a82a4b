import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import { isStateObject } from '../../../core/slots/state-object.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { listOf, numberOf, textOf } from '../../../work/results/json-fields.ts'
import { type ResultCard, resultCards, toCard } from '../../../work/results/result-cards.ts'

/** The results of one task of a run. */
export interface TaskCards {
  task: { index: number; label: string }
  cards: ResultCard[]
}

/** Divides a result among the tasks of its run. Cards that belong to no task form the overview. */
export function resultTasks(result: JsonObject | null): {
  overview: ResultCard[]
  tasks: TaskCards[]
} {
  if (result?.kind !== 'agent') return { overview: resultCards(result), tasks: [] }
  const parts = listOf(result.results).flatMap((entry) => {
    const card = toCard(entry)
    return card ? { card, task: taskOf(entry) } : []
  })
  const groups = [...groupBy(parts, ({ task }) => task?.index)]
  return {
    overview: parts.filter(({ task }) => !task).map(({ card }) => card),
    tasks: groups
      .flatMap(([, own]): TaskCards[] => {
        const task = own[0]?.task
        return task ? [{ task, cards: own.map(({ card }) => card) }] : []
      })
      .sort((a, b) => a.task.index - b.task.index),
  }
}

function taskOf(entry: Json | undefined) {
  const task = isStateObject(entry) && isStateObject(entry.task) ? entry.task : {}
  const index = numberOf(task.index)
  return index === null ? null : { index, label: textOf(task.label) ?? '' }
}
