import { sanitizeUrl } from '../media/sanitize-url.ts'

interface NamedMedia {
  url: string
  name: string
}

/** A text without its media, and the pictures and videos taken out of it. */
export interface MarkdownMedia {
  text: string
  images: NamedMedia[]
  videos: NamedMedia[]
}

type MediaKind = 'image' | 'video'

const PICTURE_TEXT = String.raw`!\[([^\]]*)\]`
const ADDRESS = String.raw`\(\s*<?((?:[^\s()<>]|\([^\s()<>]*\))+)>?(?:\s+["'(][^\n]*?["')])?\s*\)`
const LINK_TEXT = String.raw`(?<!!)\[((?:!\[[^\]]*\]\([^)]*\)|[^[\]])*)\]`

const LINKED_PICTURE = new RegExp(String.raw`\[\s*${PICTURE_TEXT}${ADDRESS}\s*\]${ADDRESS}`, 'g')
const PICTURE = new RegExp(PICTURE_TEXT + ADDRESS, 'g')
const LINK = new RegExp(LINK_TEXT + ADDRESS, 'g')

export function splitMarkdownMedia(markdown: string): MarkdownMedia {
  const found = new Map<string, NamedMedia & { kind: MediaKind }>()

  function record(address: string, mention: string) {
    const url = sanitizeUrl(address)
    const kind = url && markdownMediaKind(url)
    if (!url || !kind) return false
    const name = found.get(url)?.name || nameOf(mention)
    found.set(url, { kind, url, name })
    return true
  }

  const prose = markdown
    .replace(LINKED_PICTURE, (whole, text: string, picture: string, target: string) => {
      if (!record(picture, text)) return whole
      record(target, text)
      return text.trim() && `[${text.trim()}](${target})`
    })
    .replace(PICTURE, (whole, text: string, picture: string) =>
      record(picture, text) ? '' : whole,
    )
  for (const [, text = '', target = ''] of prose.matchAll(LINK)) record(target, text)

  const ofKind = (kind: MediaKind) =>
    [...found.values()]
      .filter((media) => media.kind === kind)
      .map(({ url, name }) => ({ url, name }))
  return { text: closeGaps(prose), images: ofKind('image'), videos: ofKind('video') }
}

const ENDINGS: [MediaKind, RegExp][] = [
  ['image', /\.(png|jpe?g|webp|gif|avif|svg)$/i],
  ['video', /\.(mp4|webm|mov|m4v)$/i],
]

const markdownMediaKind = (url: string) =>
  ENDINGS.find(([, ending]) => ending.test(new URL(url).pathname))?.[0]

/** The plain text, without the markup for bold text and code. */
const nameOf = (mention: string) =>
  mention
    .replace(PICTURE, '$1')
    .replace(/[*`]|__/g, '')
    .trim()

const closeGaps = (text: string) =>
  text
    .replace(/^[^\S\n]+$/gm, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
