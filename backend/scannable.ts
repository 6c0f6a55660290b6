// Texts that a scanner can read, for the stand-in's own page.

interface ScanCode {
  title: string
  text: string
}

const offers: (() => ScanCode[])[] = []

/** A subject offers the codes of its records. */
export const offerCodes = (codes: () => ScanCode[]) => void offers.push(codes)

export const scanCodes = () => offers.flatMap((codes) => codes())
