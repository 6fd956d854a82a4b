/** Texts for the attachments of a new chat. */
export const NEW_TASK_COPY = {
  addAttachment: 'Add attachment',
  attachFile: 'File or picture',
  attachments: 'Attachments',
}
