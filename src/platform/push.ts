// Messages that the push service delivers while the app runs.

interface PushMessage {
  title: string
  content: string
}

/** The Android app around the client passes them on as events. Answers how to stop hearing them. */
export function listenToPush(listener: (message: PushMessage) => void) {
  const hear = (event: Event) => listener((event as CustomEvent<PushMessage>).detail)
  window.addEventListener('pushmessage', hear)
  return () => window.removeEventListener('pushmessage', hear)
}
