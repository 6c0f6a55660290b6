import { computed, onBeforeUnmount, reactive, ref } from 'vue'
import { sendCodeTime } from '@/config/constants'
import { sendCodeRule } from '@/config/formRules'
import { storage } from '@/platform/storage'
import { formChecker } from '@/utils/formChecker'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/posting'

const now = () => Date.now() / 1000

/** The button that asks for an SMS code. How long it waits is stored by name, so that leaving the page shortens nothing. */
export function useSmsCode(storedAs: string, ask: (fields: { mobile: string }) => Promise<unknown>) {
  const sentAt = ref(storage.get<number>(storedAs) ?? 0)
  const time = ref(now())
  const waits = computed(() => Math.max(0, Math.ceil(sendCodeTime - time.value + sentAt.value)))
  if (!waits.value) storage.remove(storedAs)

  const clock = setInterval(() => (time.value = now()), 1000)
  onBeforeUnmount(() => clearInterval(clock))

  const send = posting(async (mobile: string) => {
    if (!formChecker.check({ mobile }, sendCodeRule)) return toast(formChecker.error)
    await ask({ mobile })
    toastSuccess('验证码已发送')
    sentAt.value = time.value = now()
    storage.set(storedAs, sentAt.value)
  })

  return reactive({ send, waits, label: computed(() => (waits.value ? `重新发送 (${waits.value})` : '获取验证码')) })
}
