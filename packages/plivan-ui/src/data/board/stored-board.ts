import { type Json, type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { hashKey } from '@tanstack/react-query'
import { z } from 'zod'
import { DATA_COPY } from '../data-copy.ts'
import { BoardChartSchema, type StoredChart } from '../figures/board-chart.ts'

const COPY = DATA_COPY.board

/** A chart saved with its figures, from an answer or a chat. */
export interface SavedItem {
  title: string
  /** The source of the chart. */
  sub: string
  chart: StoredChart
  bullets: string[]
}

export interface Board {
  /** Titles from the catalogue, in the order in which they were added. */
  widgets: string[]
  /** The chat that last saved charts to the board. */
  note: string
  saved: SavedItem[]
}

const EMPTY_BOARD: Board = { widgets: [], note: '', saved: [] }

/** A saved question whose answer is unknown. */
export const savedWithoutAnswer = (title: string): SavedItem => ({
  title,
  sub: COPY.fromAsk,
  chart: { kind: 'empty', message: COPY.noAnswer },
  bullets: [],
})

const ItemsSchema = z.object({ items: z.array(z.unknown()) }).transform(({ items }) => items)
const itemsOf = (list: unknown) => ItemsSchema.safeParse(list).data ?? []
const textsOf = (list: unknown[]) => list.filter((item) => typeof item === 'string')

const SavedSchema = z.union([
  // An earlier board stored only the question.
  z.string().transform(savedWithoutAnswer),
  z
    .object({
      title: z.string(),
      sub: z.string().min(1).catch(COPY.fromAsk),
      chart: BoardChartSchema.optional().catch(undefined),
      bullets: z.array(z.unknown()).catch([]).transform(textsOf),
    })
    .transform(({ chart, ...item }): SavedItem => ({
      ...item,
      chart: chart ?? savedWithoutAnswer(item.title).chart,
    })),
])

const StoredSchema = z.object({
  widgets: z.unknown(),
  note: z.string().catch(''),
  saved: z.unknown(),
})

export function parseBoardValue(value: Json): Board {
  const { data } = StoredSchema.safeParse(value)
  if (!data) return EMPTY_BOARD
  return {
    widgets: textsOf(itemsOf(data.widgets)),
    note: data.note,
    saved: itemsOf(data.saved).flatMap((item) => SavedSchema.safeParse(item).data ?? []),
  }
}

export const boardValueOf = ({ widgets, note, saved }: Board): JsonObject =>
  JsonObjectSchema.parse(
    JSON.parse(JSON.stringify({ widgets: { items: widgets }, note, saved: { items: saved } })),
  )

/** Adds charts to the board. Charts that are already on it keep their place. */
export const withWidgets = (board: Board, titles: readonly string[]): Board => ({
  ...board,
  widgets: [...new Set([...board.widgets, ...titles])],
})

/**
 * A chart that is saved again stays where it is. Titles alone do not tell charts apart, because all
 * answers in a chat use the same ones.
 */
export function withSavedCharts(board: Board, items: readonly SavedItem[]): Board {
  const byContent = new Map([...board.saved, ...items].map((item) => [contentOf(item), item]))
  return { ...board, saved: [...byContent.values()] }
}

/** Identifies a chart by its content, regardless of the order of the fields. */
const contentOf = (item: SavedItem) => hashKey([item])

/** Finds the item by its content, because another window may have changed the board. */
export function withoutItem(board: Board, item: string | SavedItem): Board {
  if (typeof item === 'string') {
    return { ...board, widgets: board.widgets.filter((title) => title !== item) }
  }
  const wanted = contentOf(item)
  const at = board.saved.findIndex((saved) => contentOf(saved) === wanted)
  return { ...board, saved: board.saved.filter((_, index) => index !== at) }
}

/** The item at an index of the board: first the catalogue's charts, then the saved ones. */
export const itemAt = ({ widgets, saved }: Board, index: number) => [...widgets, ...saved][index]
