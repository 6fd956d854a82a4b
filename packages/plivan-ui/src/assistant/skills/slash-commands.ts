import { COMMANDS } from '@plivan/contract/questions.ts'

/** A message that begins with one of these tells the server what is wanted. */
export const SLASH_COMMANDS = [
  { command: COMMANDS.video, text: 'Make a video creative' },
  { command: COMMANDS.pictures, text: 'Make product images' },
  { command: COMMANDS.campaign, text: 'Upload or run a creative in a campaign' },
  { command: COMMANDS.flow, text: 'Turn on a retargeting flow' },
  { command: COMMANDS.discount, text: 'Create a discount code' },
  { command: COMMANDS.numbers, text: 'Ask about your data' },
] as const

/** The command that a message begins with. */
export function slashCommandOf(message: string) {
  const [first] = message.trim().toLowerCase().split(/\s/, 1)
  return SLASH_COMMANDS.find(({ command }) => command === first)?.command
}

/** The commands that begin with the typed text. None once a space follows the command. */
export const commandsFor = (typed: string) =>
  /^\/\S*$/.test(typed)
    ? SLASH_COMMANDS.filter(({ command }) => command.startsWith(typed.toLowerCase()))
    : []
