import { computed, ref } from 'vue'

/** Lets a block follow the finger downwards and spring back; bind the answer to the block. */
export function useBounce() {
  const distance = ref(0)
  const held = ref(false)
  let start = 0

  return computed(() => ({
    style: {
      transform: distance.value ? `translateY(${distance.value}px)` : '',
      transition: held.value ? '' : 'transform 0.3s cubic-bezier(0.21, 1.93, 0.53, 0.64)',
    },
    onTouchstartPassive(event: TouchEvent) {
      held.value = true
      start = event.touches[0].clientY
    },
    onTouchmovePassive(event: TouchEvent) {
      const moved = event.touches[0].clientY - start
      if (moved >= 0 && moved < 100) distance.value = Math.min(moved, 80)
    },
    onTouchend() {
      held.value = false
      distance.value = 0
    },
  }))
}
