/** The texts of the frame around every page. */
export const SHELL_COPY = {
  product: 'Zorvel Marketing',
  skip: 'Skip to the page',
  logoTitle: 'Zorvel Marketing, to Home',
  sessionEnded: 'Your session has ended. Please sign in again.',
  stream: {
    title: 'New work shows up here as soon as the connection is back',
    connecting: 'Connecting…',
    offline: 'Offline',
  },
  /** The names of the other pages are in the table of pages. */
  nav: {
    tasks: 'AI create',
    generate: 'Generate',
    soon: 'Soon',
  },
  setup: {
    head: (on: number, n: number) => `${on} of ${n} connected`,
    label: (on: number, n: number) => `${on} of ${n}`,
    next: (name: string) => `Next: connect ${name}`,
    on: 'Connected',
    connect: 'Connect',
  },
  account: {
    trigger: (name: string) => `Account: ${name}`,
    account: 'Account settings',
    team: 'Team',
    appearance: 'Appearance',
    dark: 'Dark',
    light: 'Light',
    signOut: 'Sign out',
  },
}

export const PAGE_CRASH_COPY = {
  title: 'This page stopped working',
  message: 'Your work is safe. Try the page again.',
  fileMessage: 'A part of the page could not be loaded. Your work is safe.',
  part: 'A part of the window stopped working.',
  retry: 'Try again',
  reload: 'Reload',
}
