import type { Brand } from '@plivan/contract/records/brand.ts'
import { useState } from 'react'

/** The picture that represents a brand: its home page, or else another picture from its website. */
export function brandPicture(
  { shotUrl, heroUrl }: Pick<Brand, 'shotUrl' | 'heroUrl'>,
  failed: ReadonlySet<string> = new Set(),
) {
  if (shotUrl && !failed.has(shotUrl)) return { url: shotUrl, source: 'shot' } as const
  return heroUrl && !failed.has(heroUrl) ? ({ url: heroUrl, source: 'hero' } as const) : undefined
}

/** Remembers which of the brand's pictures failed to load, until the brand gets new ones. */
export function useFailedPictures({ shotUrl, heroUrl }: Pick<Brand, 'shotUrl' | 'heroUrl'>) {
  const pictures = `${shotUrl} ${heroUrl}`
  const [state, setState] = useState({ pictures, failed: new Set<string>() })
  if (state.pictures !== pictures) setState({ pictures, failed: new Set() })
  return {
    failed: state.failed,
    fail: (url: string) =>
      setState((held) => ({ ...held, failed: new Set([...held.failed, url]) })),
  }
}

export const brandsViewOf = (query: URLSearchParams) =>
  query.get('view') === 'list' ? 'list' : 'grid'
