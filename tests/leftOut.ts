// What a backend needn't answer. In tests the stand-in leaves it out, so no page relies on it.

/** By action its fields; `detail.img` is that of the records in `detail`. */
const fields: Record<string, string> = {
  'asset/returnList': 'quantity',
  'assetAllot/list':
    'id assertId outCompanyId inCompanyId inUserId useCompanyId useUserId allotArea allotConfirmUser ' + 'createTime',
  'assetSettle/list': 'assertId settleUserId createTime',
  'brand/conmmonList': 'identifer',
  'category/getCategoryList': 'isDraft',
  'categoryMajorsTemplate/replaceList': 'isUsed',
  'categoryPlanDetail/personalList': 'id',
  'categoryPrice/outAppointList': 'detail.factoryName',
  'depot/depotPositionListMajor': 'majorStripId majorsStripId',
  'depot/depotPositionListMaterial': 'receiveWay majorStripId majorsStripId',
  'depot/findMajorOnShelfRecords': 'stripNum',
  'depot/findMajorStock': 'receiveWay',
  'depot/findMaterialOnShelfRecords': 'stripNum majorStripId majorsStripId',
  'depot/findProductStock': 'unit receiveWay majorStripId majorsStripId',
  'depot/getProductRefundList': 'img',
  'depot/goodsStockListGoods': 'unit',
  'depot/majorOutStatisticList': 'code img num className outNum registerUser memo opeDesc username createUser',
  'depot/majorStoreStatistic': 'code img num className billNum registerUser opeDesc userName username',
  'depot/materialEntryList':
    'templateName img stripNumber categoryNum num entryNum registerUser memo userName createUser',
  'depot/materialOutStatisticList':
    'code img stripNumber categoryNum num outNum registerUser memo opeDesc username createUser',
  'depot/mobileProductEntryt':
    'templateName type unit stripNumber num className entryNum billNum memo opeDesc userName createUser',
  'depot/outOrderProductDetail': 'detailId templateId materialId refundNumber memo',
  'depot/productOutStat':
    'templateName img unit stripNumber categoryNum className outOrderNum registerUser memo opeDesc userName ' +
    'createUser',
  'depot/purchaseProductDetailList': 'entryStatus',
  'financeBill/getCommonList': 'payAccountId isOwn',
  'goodsDepot/productInStock': 'receiveWay depotDetailId part supplierName className',
  'goodsDepotPosition/listMajor': 'categoryNum',
  'goodsDepotPosition/listMajorInTemporary': 'receiveWay depotDetailId categoryNum',
  'goodsDepotPosition/listMaterial': 'img categoryNum part',
  'goodsDepotPosition/listMaterialInTemporary': 'receiveWay stripNumber categoryNum part supplierName',
  'goodsDepotPosition/listOnOffDetail':
    'createUserName outNum entryBillNum deliveryNum outOrderNum opeDesc shelvesNumber lockNumber depotName ' +
    'depotDetailName',
  'goodsDepotPosition/listProduct': 'part supplierName',
  'goodsStock/depotMajorInfo': 'unit',
  'goodsStock/depotMaterialInfo': 'unit',
  'markAccount/amountByMonth': 'markAccountVoList.createUserName',
  'markAccount/delayProofTrackList': 'createUserName',
  'problem/commentDetail': 'userId',
  'problem/problemDetail': 'followList.imageList',
  'problem/userValue': 'loginName username email',
  'production/categoryStepList': 'craftSteps.categoryId steps.categoryId',
  'production/deliveryList': 'deliveryList.id',
  'production/deliveryRework': 'categoryNum',
  'production/deliverySku': 'id signReworkQuantity qualityRework',
  'production/feiDistributeDetail': 'id registerUser.id',
  'production/getAvailableListSimplified': 'outInvalidStatus outOrderStatus openStatus name',
  'production/inferiorListSum': 'inferiorQuantity inferiorTotal factoryInferior selfInferior',
  'production/inspectionList': 'needEndQuantity',
  'production/listOrderCategory': 'orderStatus',
  'production/majorsDetail': 'refId materialId',
  'production/materialClassCommonList': 'type',
  'production/mobileAppointDelivery': 'detail.returnQuantity',
  'production/outOrderDetail': 'outOrderId refId materialId',
  'production/productionQualityFlowList': 'categoryNum',
  'production/productionStepList': 'receivedBy',
  'production/purchaseOrderSimpleList': 'orderId',
  'production/reworkBatchQualityList': 'code',
  'production/reworkBatchReturnList': 'code',
  'production/stepClassList': 'type',
  'production/tailSkuReceiveList': 'detail.batchNum',
  'production/userOutDistributionList': 'name',
  'productionEditFei/findByNum': 'skuId',
  'productionRegister/tailRegisterStat': 'isSettled',
  'purchaseOrder/personlOrderBatchDetailCraft': 'factoryId',
  'purchaseOrder/purchaseReport': 'code',
  'purchaseOrder/simpleList': 'orderId',
  'purchaseOrderMajors/purchaserMajorDetailList': 'supplier',
  'purchaseOrderProduct/listStorageProduct': 'purchaseOrderId',
  'purchasedCategory/collectList': 'isDraft',
  'purchasedCategory/coverList': 'isDraft',
  'purchasedCategory/list': 'isDraft',
  'purchasedCategory/myselfDraftList': 'type',
  'reimbursement/aboutMeList': 'businessType',
  'reimbursement/ccList': 'businessType',
  'reimbursement/examineList': 'isBilled actualPayTime businessType',
  'reimbursement/list': 'detail.entryId',
  'reimbursement/reimbursementDetail': 'isBilled nowUserId nowNodeLog nodeId sort processStatus',
  'reimbursement/reviewedList': 'actualPayTime businessType',
  'reimbursementCategory/list': 'type',
  'reimbursementSampleClothes/checkedList': 'sampleNum currentUser',
  'reimbursementSampleClothes/generatedList':
    'brandName stockStatus orgName createTime lastRecTime isMain source requirerList requirerList.userName ' +
    'requirerList.deptName',
  'reimbursementSampleClothes/listByApply':
    'brandName stockStatus orgName createTime lastRecTime isMain source requirerList requirerList.userName ' +
    'requirerList.deptName',
  'reimbursementSampleClothes/uncheckList': 'sampleNum currentUser',
  'sample/firstReviewList': 'memo',
  'sample/lastReviewList': 'memo',
  'sample/patternMakerDistrubute': 'memo',
  'sample/personalList': 'memo',
  'sample/sampleClothesDistributeList': 'userType',
  'sample/sampleClothesSelfList': 'currentUser orgName stockStatus location isMain requirerList',
  'sample/sampleClothesWaitRecList':
    'currentUser orgName stockStatus location designerName createTime isMain requirerList',
  'sample/selfBorrowedList': 'designerName createTime isMain requirerList',
  'sample/typographerDistrubute': 'memo',
  'styleMaterial/categoryCollectList': 'isDraft',
  'styleMaterial/categoryCoverList': 'isDraft',
  'styleMaterial/categoryDraftListPlusPurchase': 'isDraft',
  'styleMaterial/categoryGetTemplateList': 'isDraft',
  'styleMaterial/categoryOrderedList': 'isDraft',
  'styleMaterial/categoryProgressPersonalList':
    'categoryName typeId status signProgressTime patternDistributionTime carTime materialRecStatus memo ' +
    'sampleClotheId sampleNum',
  'styleMaterial/categoryProgressTypographerList': 'memo',
  'styleMaterial/markAccountDetail': 'assistItemDetailList',
  'styleMaterial/purchaseProblemRecordList': 'refId',
  'styleMaterial/purchasedCategoryDraftListPlusPurchase': 'isDraft',
  'styleMaterial/purchasedCategoryGetTemplateList': 'isDraft',
  'styleMaterial/purchasedCategoryOrderedList': 'isDraft',
  'styleMaterial/sampleClothesDetail': 'designerName createTime lastRecTime isMain source memo requirerList',
  'styleMaterial/sampleClothesSelfList': 'currentUser orgName stockStatus location isMain requirerList',
  'user/userInfo': 'loginName username email',
}

/**
 * Cuts the listed fields out of `data` itself and hands the same object back; tests/setup.ts
 * ignores what is returned and counts on the change in place. What it passes was parsed from a
 * copy of the answer, so the backend's own records stay whole. It calls this after `addSurplus`,
 * and the order matters: that function fills in a missing `id`, `refId` or `userId`, so the
 * `refId` of `production/majorsDetail` would come back with a foreign value if it were taken out
 * first. `data` may be undefined, as when the whole answer is an array; then nothing happens.
 */
export function leaveOut(action: string, data: unknown) {
  // The caller strips the first part of the path, so `/erp/user/userInfo` is looked up as
  // `user/userInfo` and gives `loginName`, `username` and `email`. An action that isn't listed
  // gives an empty list, and its data passes unchanged. Names are parted by one space, which is
  // why the pieces of a long entry end in one before the `+`: without it two names would run
  // together and neither field would go. Dots lead into nested records: `detail.img` becomes
  // `detail`, then `img`.
  for (const path of fields[action]?.split(' ') ?? []) remove(data, path.split('.'))
  return data
}

/**
 * Walks down one path, a name at a time, and deletes only what the last name points to; `below` is
 * what remains after `name`. With `detail.returnQuantity` and `{ detail: [{ returnQuantity: 3, id:
 * 7 }] }` the first call goes into `detail` with `returnQuantity`, the next hands that to each
 * row, and the row is left as `{ id: 7 }`. The key itself goes, so a page meets an absent field
 * and not a null one. Where a step on the way is missing or null, `?.` lets the deletion do
 * nothing: once `requirerList` is gone, `requirerList.userName` has no effect.
 */
function remove(value: any, [name, ...below]: string[]) {
  // A list uses up no name: each member gets the whole path again, put back together from `name`
  // and `below`. So one path serves a single record as well as a list of them, at any depth. This
  // must be asked before the other cases, because an array is truthy, too: `value[name]` would
  // look for `detail` on the array itself, find undefined, and the rows would keep their field. An
  // empty list is passed over.
  if (Array.isArray(value)) value.forEach((each) => remove(each, [name, ...below]))
  else if (value && below.length) remove(value[name], below)
  else delete value?.[name]
}
