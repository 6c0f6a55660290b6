import { post } from './action'

export const getOrganizationTree = post('organization/getOrganizationTree')
export const assetClassList = post('assetClass/commonList')
