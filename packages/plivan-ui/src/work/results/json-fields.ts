import type { Json } from '@plivan/contract/records/shared.ts'

// A field of a run's free JSON that has another type counts as missing.
export const listOf = (value: Json | undefined) => (Array.isArray(value) ? value : [])
export const textOf = (value: Json | undefined) => (typeof value === 'string' ? value : null)
export const numberOf = (value: Json | undefined) => (typeof value === 'number' ? value : null)
