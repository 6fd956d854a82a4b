/** Where finished pictures and videos seem to come from: a public host, as with a real server. */
export const MEDIA_ORIGIN = 'https://media.plivan.example'
