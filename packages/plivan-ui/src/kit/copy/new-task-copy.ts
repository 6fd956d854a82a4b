/** The texts of what is attached to a new chat. */
export const NEW_TASK_COPY = {
  addAttachment: 'Add attachment',
  attachFile: 'File or picture',
  attachments: 'Attachments',
}
