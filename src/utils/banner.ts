import { showNotify } from 'vant/es'
import 'vant/es/notify/style'

/** Something new, at the top of the screen; whoever is busy goes on. */
export const showBanner = (title: string, text: string) =>
  void showNotify({ type: 'primary', message: `${title}\n${text}`, duration: 5000 })
