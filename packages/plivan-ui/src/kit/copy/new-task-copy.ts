export const NEW_TASK_COPY = {
  addAttachment: 'Add attachment',
  productPhotos: 'Your product photos',
  fromComputer: 'From your computer…',
  attachUrl: 'URL',
  attachFile: 'File or picture',
  attachments: 'Attachments',
}
