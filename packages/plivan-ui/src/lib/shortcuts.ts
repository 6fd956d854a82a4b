/** TypeScript's browser types lack `userAgentData`. */
type PlatformReport = { userAgentData?: { platform?: string }; platform?: string }

export function isMac() {
  const { userAgentData, platform }: PlatformReport = globalThis.navigator ?? {}
  return /mac|darwin|iphone|ipad|ipod/i.test(userAgentData?.platform || platform || '')
}

/** The label of the send shortcut, such as "Ctrl+↩". */
export function submitShortcutLabel({ mac = isMac(), shift = false } = {}) {
  if (mac) return `⌘${shift ? '⇧' : ''}↩`
  return `Ctrl+${shift ? 'Shift+' : ''}↩`
}
