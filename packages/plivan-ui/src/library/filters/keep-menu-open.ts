/** For rows of a menu in which several can be ticked. */
export const keepMenuOpen = (event: Event) => event.preventDefault()
