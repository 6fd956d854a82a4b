export const LIBRARY_ASSET_ID = /^[A-Za-z0-9_-]{1,64}$/

/** A ULID, followed by the kind of record. */
export const PROJECT_ID = /^[0-7][0-9A-HJKMNP-TV-Z]{25}-MPROJECT$/
