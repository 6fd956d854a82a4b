export const GATE_COPY = {
  loading: 'Loading…',
  unreachable: 'We cannot reach Zorvel right now',
  unread: 'Your account did not load',
  retry: 'Try again',
  signOut: 'Sign out',
}
