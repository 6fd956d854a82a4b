/**
 * Returns a link in the form that ads need, or null if it is invalid. A bare address such as
 * "shop.example/mug" gets "https".
 */
export function httpsLink(link: string) {
  const typed = link.trim()
  const address =
    /^[a-z][a-z\d+.-]*:/i.test(typed) && !/^[^/]*:\d/.test(typed) ? typed : `https://${typed}`
  if (!typed || /\s/.test(typed) || !URL.canParse(address)) return null
  const { protocol, hostname, username } = new URL(address)
  return protocol === 'https:' && hostname.includes('.') && !username ? address : null
}
