export const print = (what, value) => console.log(`${what.padEnd(52)}${value}`)

export const ms = (value) => `${Math.round(value)} ms`

export const middleOf = (values) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]
