/*
 * Checks how registered work becomes lines of a wage settlement, what these add up to, and what
 * keeps a settlement from being sent. Quantities and prices are strings, as they are typed, while
 * the total is a number. Lines made from registered work carry the ids of their registrations, and
 * these ids also decide whether a line may be negative.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankSettlementLine, faultsInSettlement, linesFor, totalWage } from './wages'

const line = (settlementNumber: string, settlementPrice: string) => ({
  ...blankSettlementLine,
  settlementNumber,
  settlementPrice,
})

test('wages are exact, and paid in whole cents', () => {
  // 0.3 and 0.375 make 0.675, paid as 0.68; the line without a number adds nothing.
  expect(totalWage([line('3', '0.1'), line('1', '0.375'), line('', '5')])).toBe(0.68)
})

test('each step of an order is a line; pieces that were taken back are taken off at their own price', () => {
  const work = (registerId: number, orderId: string, stepName: string, totalQuantity: number) => {
    return { registerId, orderId, stepName, totalQuantity, deliveryNum: '', code: '' }
  }
  const told = (...works: ReturnType<typeof work>[]) =>
    linesFor(works).map((line) => [line.applyOrderId, line.stepName, line.settlementNumber, line.registerIds])
  const trimmed = work(1, 'CG1', '剪线头', 20)
  const packed = work(2, 'CG1', '包装', 14)
  // 20 and 7 of the same step and order join into 27, with both ids.
  expect(told(trimmed, packed, work(3, 'CG1', '剪线头', 7), work(4, 'CG2', '包装', 5))).toEqual([
    ['CG1', '剪线头', '27', '1,3'],
    ['CG1', '包装', '14', '2'],
    ['CG2', '包装', '5', '4'],
  ])
  // With nothing to be taken from, the -2 stays as a line of its own.
  expect(told(packed, work(5, 'CG1', '剪线头', -2))).toEqual([
    ['CG1', '包装', '14', '2'],
    ['CG1', '剪线头', '-2', '5'],
  ])
  const cleared = work(6, 'CG1', '剪线头', -20)
  // 20 less 20 leaves no line, yet registrations 1 and 6 must still be settled, so their ids move
  // to the line that remains.
  expect(told(trimmed, cleared, packed)).toEqual([['CG1', '包装', '14', '2,1,6']])
  expect(told(trimmed, cleared)).toEqual([])
})

test('a settlement says who is paid for what, and into which account', () => {
  const wages = {
    employUserId: 2,
    idNo: '440106199003070028',
    phone: '13800000002',
    employOrganId: 4,
    salarySettlementType: 1,
    salaryCalculateType: 2,
    salarySettlementRemark: '',
    payee: '李秀英',
    bank: '建设银行',
    account: '6217',
  }
  const work = line('2', '3')
  const wrongId = '请输入正确的身份证号码'
  const wrongPhone = '请输入正确的手机号码'
  // Each case changes a valid settlement, and where two fields are blank the earlier fault is
  // told. Month 13 and day 32 are refused, but 31 February passes. A negative number needs
  // registerIds: 6 less 3 is fine, while 6 less 6 leaves 0, which is not above 0.
  for (const [change, lines, fault] of [
    [{ employUserId: '', idNo: '' }, [work], '请选择用工人员'],
    [{ idNo: '44010619900307002' }, [work], wrongId],
    [{ idNo: '440106199013070028' }, [work], wrongId],
    [{ idNo: '440106199003320028' }, [work], wrongId],
    [{ idNo: '44010619900231002x' }, [work], undefined],
    [{ phone: '03800000002' }, [work], wrongPhone],
    [{ phone: '138000000021' }, [work], wrongPhone],
    [{ employOrganId: '' }, [work], '请选择用工部门'],
    [{}, [], '请添加表格数据'],
    [{}, [work, line('0', '3')], '请输入表格数据'],
    [{}, [line('2', '-3')], '工时/件数,单价不能小于0'],
    [{}, [work, line('-1', '3')], '工时/件数,单价不能小于0'],
    [{}, [work, { ...line('-1', '3'), registerIds: '5' }], undefined],
    [{}, [work, { ...line('-2', '3'), registerIds: '5' }], '应付工资总额须大于0'],
    [{ payee: '', bank: '' }, [work], '请填写收款人姓名'],
    [{ account: '' }, [work], '请填写收款人账户'],
  ] as const)
    expect(firstFault(faultsInSettlement({ ...wages, ...change }, lines))).toBe(fault)
})
