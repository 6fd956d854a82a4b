type Fields = Record<string, unknown>

export interface Log {
  info(message: string, fields?: Fields): void
  warn(message: string, fields?: Fields): void
  error(message: string, fields?: Fields): void
}

/** The log that every service uses when it is given no other. */
export const log: Log = {
  info: (message, fields) => void process.stdout.write(logLine(message, fields)),
  warn: (message, fields) => void process.stderr.write(logLine(message, fields)),
  error: (message, fields) => void process.stderr.write(logLine(message, fields)),
}

export function logLine(message: string, fields: Fields = {}) {
  const details = Object.keys(fields).length > 0 ? ` ${JSON.stringify(fields)}` : ''
  return `[plivan] ${message}${details}\n`
}
