export const ARCHIVE_COPY = {
  archived: (number: number, page: string) =>
    `Chat ${number} is archived, and so are its files in the Library. Find it under ${page}.`,
  restored: (number: number) => `Chat ${number} is back`,
  changedElsewhere: 'This chat was changed elsewhere. Look at it again, then try once more.',
}
