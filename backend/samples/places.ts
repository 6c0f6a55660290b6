// Where sample garments lie while nobody has them.
import { storageLcationCommonList, storageLcationList } from '@/api/sampleApi'
import { sampleLocationCode } from '@/domain/codes/linkCodes'
import type { SamplePlace } from '@/domain/samples/garment'
import { Records } from '../records'
import { offerCodes } from '../scannable'
import { answer } from '../server'

/**
 * The starting rows carry no ids; Records gives them, and placeNamed and the codes below rely on
 * those.
 */
const places = new Records<SamplePlace>(() => ['A架', 'B架', '拍摄间'].map((location) => ({ location })))

/**
 * Ids may come as text, hence the conversion. Text that is no number becomes NaN, which equals
 * nothing, so the result is undefined and not a refusal.
 */
export const placeNamed = (id: string | number) => places.find((place) => place.id === Number(id))

answer(storageLcationCommonList, () => places.inOrder(), 'sampleInformation')
answer(storageLcationList, (paging) => places.page(paging), 'sampleInformation')

offerCodes(() =>
  places.inOrder().map(({ id, location }) => ({ title: `样衣位置 ${location}`, text: sampleLocationCode(id) })),
)
