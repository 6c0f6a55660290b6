// The classes that the steps of a type are sorted into.
import * as productionApi from '@/api/production/productionApi'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { demandType, librarySteps, stepClasses } from './stepLibrary'

answer(productionApi.stepClassList, ({ type }) => stepClasses.inOrder((each) => each.type === Number(type)), [
  'categoryPriceManage',
  'productionStepManage',
])

answer(
  productionApi.stepClassAdd,
  ({ type, name }, caller) => {
    // The right depends on the type, so it is checked before the name is looked up. The same name
    // may exist once under each type.
    demandType(caller, type)
    if (stepClasses.find((each) => each.type === Number(type) && each.name === name))
      throw new Refusal('分类已存在', 10000)
    stepClasses.add({ type: Number(type), name })
  },
  byRecord,
)

answer(
  productionApi.stepClassDelete,
  ({ id }, caller) => {
    // The request names only the class, so its type, and with it the right that is needed, comes
    // from the record. It has to be read before the removal.
    const { id: classId, type } = stepClasses.get(id)
    demandType(caller, type)
    stepClasses.remove(classId)
    // The steps outlive their class and go back to having none, as otherwise they would point at
    // an id that is gone.
    for (const step of librarySteps.all(({ commonCodeId }) => commonCodeId === classId)) step.commonCodeId = ''
  },
  byRecord,
)

answer(
  productionApi.batchUpdateClass,
  ({ commonCodeId, stepIds }, caller) => {
    const { id, type } = stepClasses.get(commonCodeId)
    const steps = librarySteps.named(stepIds)
    demandType(caller, type)
    // One step of another type refuses the whole selection. This stands before the first change,
    // so no step is moved when some do not fit.
    if (steps.some((step) => step.type !== type)) throw new Refusal('工序和分类的类型不一致')
    steps.forEach((step) => (step.commonCodeId = id))
  },
  'stepBatchUpdateClass',
)
