import type { MediaEntry, MediaFiles } from '../../media/media-files.ts'

/** What an ad is about, with everything that the shop already says of it. */
export interface Subject {
  /** "Hearth candle", or the words that the operator uses. */
  name: string
  title: string
  /** Lines of the ad's own film first. */
  lines: string[]
  /** The film's script was found. */
  hasScript: boolean
}

interface Known {
  title?: string | undefined
  product?: string | undefined
  productName?: string | undefined
}

export function subjectOf({ catalogue }: MediaFiles, known: Known): Subject {
  const film = catalogue.find(
    ({ kind, title }) => (kind === 'video' || kind === 'picture') && title === known.title,
  )
  const slug = film?.product ?? known.product ?? slugNamed(catalogue, known.productName)
  const entries = catalogue.filter(({ product, kind }) => product === slug && kind !== 'frame')
  const product = entries.find(({ kind }) => kind === 'product')
  const lines = [film, ...entries].flatMap((entry) => entry?.script ?? [])
  const name = product?.title ?? known.productName ?? 'small things'
  return {
    name,
    title: film?.title ?? known.title ?? name,
    lines: [...new Set(slug ? lines : film?.script)],
    hasScript: film !== undefined,
  }
}

const slugNamed = (catalogue: MediaEntry[], name: string | undefined) =>
  catalogue.find(({ kind, title }) => kind === 'product' && title === name)?.product ?? undefined
