import type { Json } from '@plivan/contract/records/shared.ts'

// Reads fields of a run's free-form JSON. A field of another type counts as missing.
export const listOf = (value: Json | undefined) => (Array.isArray(value) ? value : [])
export const textOf = (value: Json | undefined) => (typeof value === 'string' ? value : null)
export const numberOf = (value: Json | undefined) => (typeof value === 'number' ? value : null)
