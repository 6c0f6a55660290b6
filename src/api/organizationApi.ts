/*
 * Posts for the organization tree, optionally from a given id, and for asset classes.
 */
import type { Organization } from '@/domain/people/user'
import { post } from './action'

export const getOrganizationTree = post<{ id?: number | '' }, Organization[]>('organization/getOrganizationTree')
export const assetClassList = post('assetClass/commonList')
