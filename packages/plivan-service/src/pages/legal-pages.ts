import type { App } from '../module.ts'
import { notePage } from './page.ts'

/** The pages that the small print of the sign-up links to. */
export function legalPages(app: App) {
  app.get('/terms', (context) =>
    context.html(
      notePage(
        'Terms',
        'This demo runs on your own machine and costs nothing. Prices, payments and ads in it are made up, and no contract comes about.',
      ),
    ),
  )
  app.get('/privacy', (context) =>
    context.html(
      notePage(
        'Privacy notice',
        'What you type into this demo stays in one folder on your machine. Nothing is sent anywhere, and you can delete the folder at any time.',
      ),
    ),
  )
}
