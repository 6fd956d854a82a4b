type Fields = Record<string, unknown>

export interface Log {
  info(message: string, fields?: Fields): void
  warn(message: string, fields?: Fields): void
  error(message: string, fields?: Fields): void
}

/** The default log of every service. */
export const log: Log = {
  info: (message, fields) => write(process.stdout, logLine(message, fields)),
  warn: (message, fields) => write(process.stderr, logLine(message, fields)),
  error: (message, fields) => write(process.stderr, logLine(message, fields)),
}

function write(output: NodeJS.WriteStream, line: string) {
  // Writing to a terminal that was closed must not end the application.
  if (output.listenerCount('error') === 0) output.on('error', () => {})
  output.write(line)
}

export function logLine(message: string, fields: Fields = {}) {
  const details = Object.keys(fields).length > 0 ? ` ${JSON.stringify(fields)}` : ''
  return `[plivan] ${message}${details}\n`
}
