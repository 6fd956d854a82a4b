/** Scripts written from right to left, whose letters join or would change their order. */
export const RIGHT_TO_LEFT = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufeff]/

/** As a text of mixed scripts runs: like its first letter. Text on a path has to be told. */
export const directionOf = (text: string) =>
  RIGHT_TO_LEFT.test(/\p{L}/u.exec(text)?.[0] ?? '') ? 'rtl' : 'ltr'
