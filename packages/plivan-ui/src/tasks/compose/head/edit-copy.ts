/** The texts with which a chat's own facts are changed. */
export const EDIT_COPY = {
  edit: 'Edit',
  title: (number: number) => `Edit chat ${number}`,
  about: 'Change the title, priority or labels. Request edits are follow-ups.',
  name: 'Title',
  priority: 'Priority',
  labels: 'Labels',
  labelsPlaceholder: 'autumn, candles',
  cancel: 'Cancel',
  save: 'Save',
  saving: 'Saving…',
  updated: (number: number) => `Chat ${number} is changed`,
}
