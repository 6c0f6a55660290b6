/*
 * Describes the section for planning the shooting of new styles: one tile, four pages behind it
 * and the rights for changing what they show. Those pages hang on the function's own code, so
 * whoever holds `newListing` may open them without a further right.
 */
import type { RightsOf, Section } from './section'

export const newListings = {
  code: 'newListingManagement',
  name: '上新管理',
  functions: {
    newListing: { name: '上新表格', page: 'pages/pattern/categoryShotNew/chooseStore', icon: 'new-arrival-o' },
  },
  opens: {
    newListing: [
      'pages/pattern/categoryShotNew/storeNewTerm',
      'pages/pattern/categoryShotNew/shotList',
      'pages/pattern/categoryShotNew/shotEdit',
      'pages/pattern/categoryShotNew/addGoodsRemind',
    ],
  },
} as const satisfies Section

/**
 * None of these codes is a key of `opens`, so they decide about actions and not about access to
 * pages.
 */
export const newListingsRights = {
  newListing: {
    storeNewTermAdd: '新增一期拍摄',
    storeNewTermUpdate: '编辑拍摄期数',
    storeNewTermDelete: '删除拍摄期数',
    categoryShotAddOrUpdate: '新增、编辑款',
    categoryShotDelete: '删除款',
    newTableSortCategory: '调整顺序',
    categoryShotUpdateTerm: '转移期数',
    toDoNewItemInform: '消息提醒',
  },
} satisfies RightsOf<typeof newListings>
