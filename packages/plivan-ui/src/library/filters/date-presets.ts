import { LIBRARY_DATE_PRESET_DAYS } from '@plivan/contract/records/library-query.ts'
import { addDays } from '../../kit/filters/days.ts'

export const DATE_PRESETS = ['all', 'today', 'week', 'month', 'quarter', 'custom'] as const
export type DatePreset = (typeof DATE_PRESETS)[number]

interface Bounds {
  from: string | null
  to: string | null
}

const NO_BOUNDS: Bounds = { from: null, to: null }

/** The first and last day of a preset, which ends today. */
export function presetRange(preset: DatePreset, today: string): Bounds {
  if (preset === 'all' || preset === 'custom') return NO_BOUNDS
  return { from: addDays(today, 1 - LIBRARY_DATE_PRESET_DAYS[preset]), to: today }
}

export const datePresetOf = (word: string | null): DatePreset =>
  DATE_PRESETS.find((preset) => preset === word) ?? 'all'

/** Whether a text is a valid date in the format "2026-11-30". */
export const isDay = (text: string | null): text is string =>
  text !== null &&
  /^\d{4}-\d{2}-\d{2}$/.test(text) &&
  !Number.isNaN(Date.parse(text)) &&
  new Date(text).toISOString().startsWith(text)
