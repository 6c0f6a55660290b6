import { computed, onBeforeUnmount, reactive, ref } from 'vue'
import { sendCodeTime } from '@/config/constants'
import { sendCodeRule } from '@/config/formRules'
import { storage } from '@/platform/storage'
import { formChecker } from '@/utils/formChecker'
import { toast, toastSuccess } from '@/utils/messages'
import { single } from '@/utils/sending/single'

const seconds = () => Date.now() / 1000
const running = () => performance.now() / 1000

/** The button that asks for an SMS code. How long it waits is stored by name, so that leaving the page shortens nothing. */
export function useSmsCode(storedAs: string, ask: (fields: { mobile: string }) => Promise<unknown>) {
  // The phone's clock may be set meanwhile: it is only asked how long the page was closed.
  const passed = Math.max(0, seconds() - (storage.get<number>(storedAs) ?? 0))
  const time = ref(running())
  const opensAt = ref(time.value + sendCodeTime - passed)
  const waits = computed(() => Math.max(0, Math.ceil(opensAt.value - time.value)))
  if (!waits.value) storage.remove(storedAs)

  const clock = setInterval(() => (time.value = running()), 1000)
  onBeforeUnmount(() => clearInterval(clock))

  const send = single(async (mobile: string) => {
    if (!formChecker.check({ mobile }, sendCodeRule)) return toast(formChecker.error)
    await ask({ mobile })
    toastSuccess('验证码已发送')
    time.value = running()
    opensAt.value = time.value + sendCodeTime
    storage.set(storedAs, seconds())
  })

  return reactive({ send, waits, label: computed(() => (waits.value ? `重新发送 (${waits.value})` : '获取验证码')) })
}
