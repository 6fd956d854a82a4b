/**
 * Markup that is inserted into other markup unchanged. Everything else is treated as text and
 * escaped.
 */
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
 * Creates markup. Inserted text is always escaped, so typed words cannot become markup. White space
 * in the template next to a tag or between two values is only formatting and is removed.
 */
export const html = (strings: TemplateStringsArray, ...parts: Part[]) =>
  new Html(strings.map((text, n) => tidy(text) + textOf(parts[n])).join(''))

function textOf(part: Part): string {
  if (part === null || part === undefined || part === false) return ''
  if (part instanceof Html) return part.text
  return typeof part === 'object' ? part.map(textOf).join('') : escapeHtml(String(part))
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

const tidy = (markup: string) =>
  markup.replaceAll(/(?<=>)\s+|\s+(?=<)|\s+(?=>)|^\s+$/g, '').replaceAll(/\s+/g, ' ')

const escapeHtml = (text: string) => text.replaceAll(/[&<>"]/g, (sign) => ENTITIES[sign] ?? sign)
