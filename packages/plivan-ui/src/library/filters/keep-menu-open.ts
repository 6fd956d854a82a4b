/** For menus in which several rows can be ticked. */
export const keepMenuOpen = (event: Event) => event.preventDefault()
