// A section of the catalogue.
export interface Tile {
  name: string
  page: string
  /** By the control kit's names. */
  icon: string
  /** Shown in the glyph's place where pictures are hosted; lies in the section's folder. */
  picture?: string
}

export interface Section {
  code: string
  name: string
  functions: Record<string, Tile>
  /** The pages that lie behind the functions' own, by the function or the button that leads there. */
  opens?: Record<string, readonly string[]>
}

/** The tabs, buttons and figures of a section's functions. What several functions need is named at the first of them. */
export type RightsOf<Functions extends Section> = {
  [Code in keyof Functions['functions']]?: Record<string, string>
}
