/** The page that the operator's browser shows after it has delivered the login code. */
export const DONE_PAGE = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Zorvel Marketing</title>
<style>
  :root { color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif }
  body { display: grid; place-content: center; min-height: 90vh; text-align: center }
  h1 { margin: 0; font-size: 22px }
</style>
<h1>Back to Zorvel Marketing</h1>
<p>The application goes on with your sign-in. You can close this page.</p>
</html>
`
