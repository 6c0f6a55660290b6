/*
 * Queries for the organization tree, optionally from a given id, and for asset classes.
 */
import type { Organization } from '@/domain/people/user'
import { query } from '../action'

export const getOrganizationTree = query<{ id?: number | '' }, Organization[]>('organization/getOrganizationTree')
export const assetClassList = query('assetClass/commonList')
