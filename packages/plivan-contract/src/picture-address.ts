const PICTURE_SRC_MAX = 2048
const LOCAL_HOSTS = ['localhost', '127.0.0.1']

/** The normalised address if pictures may be loaded from it, and null for any other text. */
export function pictureAddress(text: unknown) {
  if (typeof text !== 'string' || text.length > PICTURE_SRC_MAX || !URL.canParse(text)) return null
  const { protocol, hostname, username, password, href } = new URL(text)
  const isSafe = protocol === 'https:' || (protocol === 'http:' && LOCAL_HOSTS.includes(hostname))
  return isSafe && !username && !password ? href : null
}
