// Runs before the first paint, so that a light window never flashes dark.
try {
  if (localStorage.getItem('marketing-plivan:appearance') === 'light') {
    const page = document.documentElement
    page.classList.replace('dark', 'light')
    page.style.colorScheme = 'light'
  }
} catch {
  // Without storage the page stays dark.
}
