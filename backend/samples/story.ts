// How samples were made, and where the garments have been before the demonstration starts.
import { sampleFates } from '@/domain/production/preProductionSample'
import { sampleSources } from '@/domain/samples/garment'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import '../production/laterStory'
import { preProductionSamples } from '../production/puttingOut/preProductionSamples'
import { makeGarments } from '../production/puttingOut/preProductionWork'
import { story } from '../records'
import { styles } from '../styles/styles'
import { daysAgo } from '../time'
import { handOn, take } from './garmentMoves'
import { factory, garmentRecords, garments, makeGarment, person } from './garments'
import { runs, scores, works } from './runs/runs'
import { mainSamples, runsUnderWay } from './runs/story'

const { administrator, merchandiser, purchaser, designer } = memberIds
const [rackA, rackB] = [1, 2]
const photo = { url: '/static/garments/2f4a6d' }

/**
 * Throws if no style has this number, so the story depends on the kept styles.
 */
const styleNamed = (num: string) => styles.find(({ categoryNum }) => categoryNum === num)!.id

// The events run from the oldest to the newest, and the order matters where a garment changes
// hands twice.
story([runs, works, scores, garments, garmentRecords], () => {
  // The three are told apart only by their position in the list. Tee and shirt share a rack, the
  // jacket hangs on the other.
  const [tee, shirt, jacket] = mainSamples()
  Object.assign(tee, { isMain: true, locationId: rackA, requirers: [merchandiser] })
  Object.assign(shirt, { isMain: true, locationId: rackA })
  Object.assign(jacket, { isMain: true, locationId: rackB })
  daysAgo(12, () => take(garments.get(3002), acting(administrator)))
  // The same garment as three days before: the designer takes it after the administrator had it.
  daysAgo(9, () => take(garments.get(3002), acting(designer)))
  // Here the merchandiser acts and factory 2 receives, with two photos as a record of the
  // handover.
  daysAgo(8, () => handOn(garments.get(3003), factory(2), acting(merchandiser), [photo, photo]))
  // Only samples whose fate is the sample room become garments.
  daysAgo(5, () =>
    preProductionSamples.all(({ handleStatus }) => handleStatus === sampleFates.sampleRoom).forEach(makeGarments),
  )
  daysAgo(1, () => {
    // A bought garment has no sample behind it, so it is made here from its style, colour and
    // size. It starts with the purchaser, who then hands it on to the administrator.
    const blouse = { categoryId: styleNamed('MS3007-A'), color: '杏色', size: 'M', source: sampleSources.bought }
    handOn(makeGarment(blouse, person(purchaser)), person(administrator), acting(purchaser), [photo])
  })
  runsUnderWay()
})
