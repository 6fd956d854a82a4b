export const REVIEW_COPY = {
  from: (chat: string) => `From your chat “${chat}”`,
  approve: 'Approve',
  note: 'Or say what to change',
  noteLabel: 'What to change',
  noteHint: (version: number) => `You get version ${version} to compare`,
  noteFirst: 'Send your note first, or clear it',
  notWorth: 'Not worth a change?',
  reject: 'Reject it',
  says: 'What it says',
  after: (count: number) => `${count} more after this`,
  sent: (name: string) => `Your change to “${name}” is on its way`,
  rejected: (name: string) => `“${name}” was rejected`,
}
