/** The texts for editing a chat's title, priority and labels. */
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
