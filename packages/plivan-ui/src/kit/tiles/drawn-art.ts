/** Drawings for items that have no picture yet. */
const DRAWN_ART: Partial<Record<string, string>> = {
  pet: 'bg-[radial-gradient(circle_at_50%_55%,#e8cfae_0_32%,transparent_33%),radial-gradient(circle,#d98b98,#a9566a)]',
  coaster:
    'bg-[radial-gradient(circle,transparent_0_38%,#fff_39%_42%,transparent_43%),radial-gradient(circle,#3fa39b,#1d6f6e)]',
  sunset:
    'bg-[radial-gradient(circle_at_50%_62%,#fff1cf_0_20%,transparent_21%),linear-gradient(#f0915a,#f7c66d)]',
  kit: 'bg-[repeating-linear-gradient(90deg,#fff9_0_3px,transparent_3px_8px),linear-gradient(135deg,#2f7fc4,#2aa583)]',
}

/** The classes of a drawing, or undefined if there is none with this name. */
export const drawnArtClass = (name = '') => DRAWN_ART[name]
