/*
 * Describes the section for problems, staff feedback, material problems and tasks, with tiles,
 * pages behind them and rights. Several pages can be reached in more than one way: as a tile of
 * their own and through a button of the problem list. `codesTo` gathers the codes that lead to a
 * page, and holding one of them is enough.
 */
import type { RightsOf, Section } from './section'

/**
 * The page `addProblem` is listed three times: by the tile `problemEntry` and under
 * `problemUpdate` and `problemAdd`. `codesTo` collects all three codes, while `wayTo` takes the
 * first match and so names the tile, since a section's tiles come before its `opens`. Paths are
 * compared letter by letter, so `fllow` must stay spelled as the page's route is.
 */
export const problems = {
  code: 'problemManagement',
  name: '问题任务',
  functions: {
    problemRegister: { name: '问题列表', page: 'pages/problemManagement/index', icon: 'question-o' },
    problemEntry: { name: '新增问题', page: 'pages/problemManagement/addProblem', icon: 'add-o' },
    problemStep: { name: '新增工序', page: 'pages/problemManagement/problemStep', icon: 'apps-o' },
    problemRegulation: { name: '新增规章制度', page: 'pages/problemManagement/regulations', icon: 'newspaper-o' },
    staffFeedback: { name: '员工反馈', page: 'pages/problemManagement/feedbackList/feedbackList', icon: 'comment-o' },
    materialProblem: {
      name: '物料问题登记',
      page: 'pages/problemManagement/materialProblem/problemTabs',
      icon: 'warning-o',
    },
    materialProblemEntry: {
      name: '新增物料问题',
      page: 'pages/problemManagement/materialProblem/add',
      icon: 'flower-o',
    },
    myTask: { name: '我的任务', page: 'pages/taskManagement/taskList2', icon: 'todo-list-o' },
    taskList: { name: '任务管理', page: 'pages/taskManagement/taskWholeList', icon: 'cluster-o' },
  },
  opens: {
    problemRegister: ['pages/problemManagement/comment'],
    problemUpdate: ['pages/problemManagement/addProblem'],
    problemFollow: ['pages/problemManagement/fllow'],
    problemAdd: [
      'pages/problemManagement/addProblem',
      'pages/problemManagement/problemStep',
      'pages/problemManagement/regulations',
    ],
    feedbackClassList: ['pages/problemManagement/feedbackList/addFeedback'],
    taskList: ['pages/taskManagement/tree_table'],
  },
} as const satisfies Section

/**
 * `problemAdd` and `problemUpdate` stand under both the list and the entry form; each is the same
 * code in both places. Editing one's own problems and those of others are two rights,
 * `problemUpdate` and `editProblem`. Functions without rights of their own, such as `problemStep`,
 * are left out.
 */
export const problemsRights = {
  problemRegister: {
    listWithMyOrganCreate: '我部门发起',
    problemUpdate: '编辑',
    editProblem: '编辑其他人的问题',
    problemDelete: '删除',
    problemFollow: '跟进',
    handleProblem: '已处理',
    unHandleProblem: '取消处理',
    finishProblem: '已完成',
    unfinishProblem: '取消完成',
    problemCheck: '核实、取消核实',
    showCreateUser: '查看登记人、修改人',
    factoryDisplay: '查看加工厂',
    problemExtraFeeAdd: '登记工厂费用',
    problemFollowNotice: '发送钉钉消息',
    problemAdd: '新增问题',
  },
  problemEntry: {
    problemAdd: '',
    problemUpdate: '',
  },
  staffFeedback: {
    feedbackClassList: '新增',
    feedbackDelete: '删除',
  },
  materialProblem: {
    purchaseProblemRecordMajorsList: '物料问题登记列表',
    purchaseProblemRecordMajorsSumList: '物料问题汇总列表',
    addPurchaseProblemRecord: '',
    updatePurchaseProblemRecord: '',
    deletePurchaseProblemRecord: '',
  },
  myTask: {
    taskFinish: '完成',
    taskCancelFinish: '取消完成',
  },
  taskList: {
    taskWholeList: '查看全部任务',
    taskAdd: '新增任务',
    taskGroupAdd: '新增任务组',
    taskCopyTask: '复制任务',
    taskPositionTemplateAdd: '保存岗位模板',
    taskUpdate: '编辑',
    taskDelete: '删除',
  },
} satisfies RightsOf<typeof problems>
