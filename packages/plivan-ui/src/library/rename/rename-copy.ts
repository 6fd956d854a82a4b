import { plural } from '../../lib/words.ts'

export const RENAME_COPY = {
  field: {
    label: 'Name',
    hint: 'Enter saves, Escape leaves it as it was',
    tooLong: (max: number) => `At most ${max} characters`,
    saving: 'Saving…',
  },
  dialog: {
    title: 'Rename',
    label: 'Name',
    help: 'Your chats and the ads made from it follow.',
    save: 'Save',
    saving: 'Saving…',
  },
  failed: (reason: string) => `It kept its old name. ${reason}`,
  ads: {
    kept: (failed: number, reason: string) =>
      `${plural(failed, 'ad')} kept the old name. ${reason}`.trim(),
    unknown: (reason: string) => `Its ads may still have the old name. ${reason}`,
  },
  saved: {
    one: (name: string) => `Saved as “${name}”`,
    many: (count: number) => `${count} saved to your Library`,
    names: (names: string, more: number) => (more > 0 ? `${names} and ${more} more` : names),
    rename: 'Rename',
  },
}
