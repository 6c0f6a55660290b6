/** A printer of the offices that somebody may print on from his phone. */
export interface Printer {
  code: string
  name: string
  /** What it hangs on. */
  refName: string
}

/** How the print service finds it. */
export const printerText = ({ code, refName, name }: Printer) => `${code};${refName},${name}`
