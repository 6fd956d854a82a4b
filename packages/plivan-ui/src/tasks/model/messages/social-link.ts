export interface SocialVideoLink {
  platform: 'instagram'
  id: string
  canonicalUrl: string
}

const INSTAGRAM_HOSTS: readonly string[] = ['instagram.com', 'www.instagram.com', 'm.instagram.com']
/** Matches a post or reel, with or without the account name in front. */
const INSTAGRAM_PATH = /^\/(?:[\w.]+\/)?(reels?|p|tv)\/([\w-]{5,})\/?$/

/** Reads the pasted address of an Instagram post or reel. */
export function socialVideoLinkOf(text: string | null | undefined): SocialVideoLink | null {
  const address = text?.trim() ?? ''
  if (!URL.canParse(address)) return null
  const { protocol, hostname, pathname } = new URL(address)
  const [, kind, id] = INSTAGRAM_PATH.exec(pathname) ?? []
  if (!/^https?:$/.test(protocol) || !INSTAGRAM_HOSTS.includes(hostname)) return null
  if (!kind || !id) return null
  const place = kind.startsWith('reel') ? 'reel' : 'p'
  return { platform: 'instagram', id, canonicalUrl: `https://www.instagram.com/${place}/${id}/` }
}

export const isSocialVideoLink = (text: string | null | undefined) =>
  socialVideoLinkOf(text) !== null
