/** What a theme colours. Its text reads on white, on the ground of a page and on its own tint. */
export function themeTokens(color: string) {
  const channels = [1, 3, 5].map((place) => parseInt(color.slice(place, place + 2), 16))
  const toward = (other: number, share: number) =>
    `rgb(${channels.map((channel) => Math.round(channel + (other - channel) * share)).join()})`
  return { '--van-primary-color': color, '--theme-text': toward(0, 0.2), '--theme-tint': toward(255, 0.9) }
}
