import { showSystemMessage } from '../runtime/dialogs/system-message.ts'
import { APP_NAME, ENV } from './config.ts'
import { log } from './log.ts'
import { messageOf } from './message-of.ts'

const DAMAGED =
  'The application could not start. It may not be fully installed: install it again, or ask for help.'

/** Logs why the application ends, and shows a message box if there is no terminal to read it in. */
export async function reportFatalError(error: unknown, env = process.env) {
  const sentence = sentenceOf(error)
  const reason = messageOf(error)
  log.error(sentence, reason === sentence ? {} : { error: reason })
  // After a double click, Windows closes the terminal as soon as the application ends.
  const hasReader = process.stderr.isTTY && process.platform !== 'win32'
  const automated = env[ENV.saveDir] || env.PLIVAN_HEADLESS === '1'
  if (!hasReader && !automated) await showSystemMessage(APP_NAME, sentence)
}

/** Expected failures are plain errors whose message is a sentence. System errors have a code. */
const sentenceOf = (error: unknown) =>
  error instanceof Error && error.name === 'Error' && !('code' in error) ? error.message : DAMAGED
