import type { AskResult } from '../../data/ask/ask-result.ts'
import { savedWithoutAnswer, type SavedItem } from '../../data/board/stored-board.ts'
import type { CreativeRow } from '../../data/figures/creative-rows.ts'
import { fmtDate } from '../../data/home/home-dates.ts'
import type { MiniChartData } from '../../kit/charts/chart-data.ts'
import { moneyText, num } from '../../lib/figures.ts'
import { sumOf } from '../figures/draws.ts'
import { salesPerDay } from '../figures/windows.ts'
import { buildMockCreativePerf } from '../home/creative-perf.ts'
import { buildMockCreatives } from '../shop/creatives.ts'
import { type CannedAnswer, mockBoards, NO_ANSWER } from './canned-answers.ts'

/**
 * A question that contains one of these words is matched to the first known question with the same
 * word.
 */
const KEYWORDS = ['video', 'time', 'sunday', 'instagram']

/** The known question that matches the typed one, or undefined. */
export function knownQuestion(question: string) {
  if (Object.hasOwn(mockBoards.answers, question)) return question
  const asked = question.toLowerCase()
  const words = KEYWORDS.filter((word) => asked.includes(word))
  return mockBoards.askChips.find((known) =>
    words.some((word) => known.toLowerCase().includes(word)),
  )
}

/** Null for an empty question. */
export function findAnswer(asked: string, now: Date): (AskResult & CannedAnswerWords) | null {
  const question = asked.trim()
  if (!question) return null
  const known = knownQuestion(question)
  const answer = (known && mockBoards.answers[known]) || NO_ANSWER
  const { thinking, text, bullets } = answer
  return {
    question,
    thinking,
    text,
    bullets,
    known: known !== undefined,
    chart: answerChart(answer, now),
  }
}

type CannedAnswerWords = Pick<CannedAnswer, 'thinking'>

function answerChart(
  { chart, bullets }: Pick<CannedAnswer, 'chart' | 'bullets'>,
  now: Date,
): { title: string; chart: MiniChartData } {
  if (chart === 'line') return { title: 'Sales per day', chart: salesLine(now) }
  const rows = bullets.map((bullet) => {
    const colon = bullet.indexOf(':')
    const figures = bullet.slice(colon + 1).trim()
    const [text = ''] = figures.split(' · ')
    return { label: bullet.slice(0, colon).trim(), value: firstNumber(figures), text }
  })
  if (chart === 'donut') {
    const total = num(sumOf(rows.map(({ value }) => value)) || 1)
    return { title: 'Share of orders', chart: { kind: 'donut', rows, total } }
  }
  return {
    title: 'By the numbers',
    chart: {
      kind: 'vbars',
      rows: rows.map(({ label, value, text }) => ({
        label: label.replaceAll(/ (?:Mosaic|Set|Kit|Coaster)/g, ''),
        value,
        text: text.replace(/ (?:orders?|reach).*/, ''),
      })),
    },
  }
}

const firstNumber = (text: string) =>
  Number(/\d[\d,]*(?:\.\d+)?/.exec(text)?.[0].replaceAll(',', '') ?? 0)

function salesLine(now: Date): MiniChartData {
  const { values, since, until } = salesPerDay(now)
  return {
    kind: 'line',
    values,
    labels: [fmtDate(since), fmtDate(until)],
    peak: moneyText(Math.round(Math.max(...values))),
  }
}

/** A question on the board, with its answer if the sample shop knows one. */
export function savedAnswerFor(question: string, now: Date): SavedItem {
  const saved = savedWithoutAnswer(question)
  const answer = mockBoards.answers[question]
  if (!answer) return saved
  return { ...saved, chart: answerChart(answer, now).chart, bullets: answer.bullets.slice(0, 2) }
}

/** The cost and sales of each creative, for the board. */
export function mockCreativeRows(now: Date): (CreativeRow & { kind: 'video' | 'image' })[] {
  const perf = buildMockCreativePerf(now)
  return buildMockCreatives(now).flatMap(({ id, title, kind, perf: own }) => {
    const figures = perf.find((one) => one.id === id)
    if (!figures) return []
    const cost = own?.cpo ?? figures.cpo ?? 0
    const spend = Math.round(figures.orders * cost * 100) / 100
    return [{ id, title, kind, spend, orders: figures.orders, ctr: own?.ctr ?? null }]
  })
}
