// Addresses outside of the client.

/** What a typed address leads to: a page of the web, or nothing. Without "http" it is taken for "https". */
export function webAddress(typed: string) {
  const text = typed.trim()
  const isOther = /^([\w+-]+:|[\w+.-]+:\/\/)/.test(text) && !/^https?:/i.test(text)
  if (!text || isOther) return
  try {
    return new URL(/^https?:/i.test(text) ? text : `https://${text}`).href
  } catch {
    return
  }
}

/** Opens it in the phone's browser. */
export function openAddress(typed: string) {
  const address = webAddress(typed)
  if (address) window.open(address, '_blank', 'noopener')
}
