// Texts that the user types.

/** Without any blank. */
export const Trim = (text: string, _everywhere?: 'g') => text.replace(/\s/g, '')

/** The text holds the word that somebody looks for, in capitals or not. */
export const holds = (text: unknown, word: string) =>
  String(text ?? '')
    .toLowerCase()
    .includes(word.trim().toLowerCase())
