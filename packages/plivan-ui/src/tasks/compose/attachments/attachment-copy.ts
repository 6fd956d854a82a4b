import type { UploadRole } from '@plivan/contract/records/upload.ts'

/** What an attached file can be, in the operator's words. */
export const ROLE_NAMES: Record<UploadRole, string> = {
  product: 'Product to feature',
  reference: 'Reference video',
  logo: 'Logo',
  person: 'Person',
  other: 'Something else',
}

/** The texts about the files in a chat. */
export const ATTACHMENT_COPY = {
  attachments: 'Attachments',
  open: 'Open',
  missing: 'This file is gone',
  readByPlanner: 'Read for the plan',
  notRead: (reason: string) => `Could not be read: ${reason}`,
  unknownError: 'unknown error',
  referenceOnly: 'Kept as a reference',
  unset: 'What is it?',
  ownProduct: 'Your product',
  guessed: (answer: string) => `${answer}, we think`,
  edit: 'Edit',
}
