/** The texts of the connections list. The names of the connections are in `entry/setup-copy.ts`. */
export const CONNECTIONS_COPY = {
  title: 'Connections',
  count: (on: number, total: number) => `${on} of ${total} connected`,
  loadFailed: 'Couldn’t load your connections',
  states: {
    connected: 'Connected',
    builtIn: 'Built in',
    notConnected: 'Not connected',
    refused: 'Access refused',
    askAdmin: 'Ask an admin',
  },
  askAdminHint: 'Only an admin of your company can see and change this connection.',
  actions: { connect: 'Connect', reconnect: 'Reconnect', manage: 'Manage', install: 'Install' },
  managed: (domain: string) => `You manage this on ${domain}`,
  login: {
    title: (name: string) => `Connect ${name}`,
    wants: 'gives Zorvel Marketing access to this:',
    notNow: 'Not now',
    continueAs: (firstName: string) => (firstName ? `Continue as ${firstName}` : 'Continue'),
    connecting: 'Connecting…',
    done: (name: string) => `${name} is connected`,
  },
  meta: {
    checked: (ago: string) => `checked ${ago}`,
    notChecked: 'not checked yet',
    lastCheck: (words: string) => `last check: ${words}`,
    readOnly: 'may read ads, not change them',
  },
  bytedance: { noKey: 'no key yet' },
  sending: { log: 'records messages', test: 'sends to test addresses', live: 'sends messages' },
}
