/** The names and descriptions of the shop's connections, used in the rail and in the settings. */
export const CONNECTION_COPY = {
  meta: {
    name: 'Meta',
    letter: 'M',
    sub: 'Publish ads and read their numbers',
    connected: 'Connected',
    expired: 'The connection expired, connect again',
    account: (hint: string) => `ad account …${hint}`,
  },
  shopify: {
    name: 'Shopify',
    letter: 'S',
    sub: 'Your orders',
    synced: (ago: string) => `Synced ${ago}`,
  },
  email: {
    name: 'Email and SMS',
    letter: 'E',
    sub: 'Write to your customers',
    soon: 'Write to your customers · coming soon',
    notSetUp: 'Not on your website yet',
    install: 'Install',
    builtIn: (subscribers: number, sms: number) =>
      `${subscribers.toLocaleString('en-US')} subscribers, ${sms.toLocaleString('en-US')} by SMS`,
  },
  bytedance: {
    name: 'ByteDance',
    letter: 'B',
    sub: 'Makes your videos',
    builtInSub: 'Makes your videos, part of the service',
    keyStored: 'your own key',
    serverKey: 'the service’s key',
    status: { unknown: 'status unknown', disconnected: 'not connected' },
  },
}

/** The notice that messages are recorded but not sent. */
export const SETUP_SENDER_COPY = {
  recording: 'Messages are recorded, not sent',
  missing: (things: string) => `${things} is missing`,
  logMode: 'sending is switched off',
  fix: 'Set up the sender',
}
