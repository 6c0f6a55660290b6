/*
 * Declares the section for materials and packaging. It has just two functions; most of the work
 * lies in their rights, and `opens` ties some of those to the pages for adding and editing.
 */
import type { RightsOf, Section } from './section'

/**
 * Five codes lead to `majorAdd`, for adding, editing and copying, so holding one of them doesn't
 * tell which of these the user may do. The keys must match those in `materialsRights` letter for
 * letter, `relaceMaterialAdd` included.
 */
export const materials = {
  code: 'majorsManagement',
  name: '物料包材',
  functions: {
    majorsManage: { name: '物料管理', page: 'pages/pattern/majorsList/majorTab', icon: 'flower-o' },
    materialManage: { name: '包材管理', page: 'pages/pattern/packaging/index', icon: 'gift-o' },
  },
  opens: {
    majorsAdd: ['pages/pattern/majorsList/majorAdd'],
    majorsUpdate: ['pages/pattern/majorsList/majorAdd'],
    categoryMajorsCopy: ['pages/pattern/majorsList/majorAdd'],
    categoryMajorsTemplateReplaceAdd: ['pages/pattern/majorsList/majorAdd'],
    relaceMaterialAdd: ['pages/pattern/majorsList/majorAdd'],
    materialAdd: ['pages/pattern/packaging/packagingAdd'],
    materialUpdate: ['pages/pattern/packaging/packagingAdd'],
    materialClassList: ['pages/pattern/packaging/packagingClass'],
  },
} as const satisfies Section

/**
 * How finely rights are cut differs: `categoryMajorsTemplateReplaceAdd` covers adding, editing and
 * deleting in one code, while packaging classes have a code for each.
 */
export const materialsRights = {
  majorsManage: {
    categoryMajorsTemplateReplaceList: '替换物料管理',
    majorsAdd: '新增物料',
    majorsUpdate: '编辑',
    categoryMajorsCopy: '复制',
    majorsProblemRecord: '问题记录',
    majorTestDesignList: '测试卡',
    addPurchaseProblemRecord: '新增物料问题',
    updatePurchaseProblemRecord: '编辑物料问题',
    deletePurchaseProblemRecord: '删除物料问题',
    categoryMajorsTemplateReplaceAdd: '新增、编辑、删除替换物料',
    categoryMajorsTemplateSetNormal: '替换物料转正式',
    relaceMaterialAdd: '复制替换物料',
    majorListPrice: '查看单价',
    modifyAfterUse: '使用后修改领料方式和成分',
    majorsPartsEdit: '部位管理',
    majorsSetEnable: '启用',
    majorsSetUnable: '禁用',
    majorsDelete: '删除',
    majorsSetCommon: '设为常用',
    majorsSetUnCommon: '取消常用',
  },
  materialManage: {
    materialAdd: '新增包材',
    materialClassList: '包材分类',
    materialSetEnable: '启用',
    materialSetUnable: '禁用',
    materialExamine: '审核',
    materialCancelExamine: '取消审核',
    materialUpdate: '编辑',
    materialDelete: '删除',
    materialClassAdd: '新增包材分类',
    materialClassUpdate: '编辑包材分类',
    materialClassDelete: '删除包材分类',
  },
} satisfies RightsOf<typeof materials>
