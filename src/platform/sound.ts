// Short sounds that tell in a noisy hall how a scan went.
import wrong from './sounds/wkc.mp3'
import several from './sounds/ydjdd.mp3'
import inspected from './sounds/yjy.mp3'
import one from './sounds/ykc.mp3'

const sounds = { wrong, inspected, one, several }
export type Sound = keyof typeof sounds

let player: HTMLAudioElement | undefined

/** Cuts off the one before. Where it can't be played, the screen has told the same. */
export function playSound(sound: Sound) {
  player?.pause()
  player = new Audio(sounds[sound])
  player.play().catch(() => undefined)
}
