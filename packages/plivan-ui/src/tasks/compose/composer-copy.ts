import { num } from '../../lib/figures.ts'
import { ROLE_NAMES } from './attachments/attachment-copy.ts'

/** The texts of files that are being attached. */
export const COMPOSER_COPY = {
  remove: (name: string) => `Remove ${name}`,
  uploadingFile: (percent: number) => (percent > 0 ? `Uploading ${percent}%` : 'Uploading…'),
  onItsWay: 'Your file is still on its way. Send this once it is there.',
  tooLarge: 'Attachment exceeds 200 MB',
  tooMany: (max: number, left: number) =>
    `A chat starts with ${max} files at most. ${left === 1 ? 'One was' : `${num(left)} were`} not added.`,
  uploadFailed: (name: string, reason: string) => `Could not upload ${name}: ${reason}`,
  signedOut: 'Your session ended meanwhile. Attach it again.',
  missing: (name: string) =>
    `“${name}” did not arrive. Add it again, or remove it to send the rest.`,
  referenceFailed: (reason: string) => `Could not attach the reference: ${reason}`,
  referencePlaceholder: 'https://…',
  attach: 'Attach',
  addFiles: 'Choose files',
  edit: {
    strip: (target: string) => `Change of ${target}`,
    hint: 'Say what should be different',
    cancel: 'Stop editing',
  },
  role: {
    label: (name: string) => `What is it? ${name}`,
    unset: 'What is it? (optional)',
    ...ROLE_NAMES,
    textPlaceholder: 'Say what it is',
    textLabel: (name: string) => `Say what it is: ${name}`,
  },
}
