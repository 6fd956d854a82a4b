/**
 * Markup that can be inserted into other markup as it is. Everything else is text and gets escaped.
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
 * Writes markup. Inserted text is always escaped, so typed words cannot become markup. White space
 * of the template beside a tag or between two values is only formatting, and is left out.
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
