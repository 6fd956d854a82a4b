/** Markup that may stand in other markup as it is. Everything else is text and gets escaped. */
export class Html {
  readonly text: string
  constructor(text: string) {
    this.text = text
  }
  toString() {
    return this.text
  }
}

export type Part = string | number | Html | null | undefined | false | readonly Part[]

/**
 * Writes markup. Words that somebody typed cannot become markup, in whatever place they stand.
 * Blanks of the markup itself beside a tag or between two values are only layout, and left out.
 */
export const html = (strings: TemplateStringsArray, ...parts: Part[]) =>
  new Html(strings.map((text, n) => tidy(text) + textOf(parts[n])).join(''))

function textOf(part: Part): string {
  if (part === null || part === undefined || part === false) return ''
  if (part instanceof Html) return part.text
  return typeof part === 'object' ? part.map(textOf).join('') : E(String(part))
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

const tidy = (markup: string) =>
  markup.replaceAll(/(?<=>)\s+|\s+(?=<)|\s+(?=>)|^\s+$/g, '').replaceAll(/\s+/g, ' ')

const E = (text: string) => text.replaceAll(/[&<>"]/g, (sign) => ENTITIES[sign] ?? sign)
