/** The newer platform report is missing from the browser types. */
type PlatformReport = { userAgentData?: { platform?: string }; platform?: string }

export function isMac() {
  const { userAgentData, platform }: PlatformReport = globalThis.navigator ?? {}
  return /mac|darwin|iphone|ipad|ipod/i.test(userAgentData?.platform || platform || '')
}

/** The label of the shortcut that sends. */
export function submitShortcutLabel({ mac = isMac(), shift = false } = {}) {
  if (mac) return `⌘${shift ? '⇧' : ''}↩`
  return `Ctrl+${shift ? 'Shift+' : ''}↩`
}
