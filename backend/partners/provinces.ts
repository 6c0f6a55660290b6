// Where bank accounts are opened.
import { cityList, provinceList } from '@/api/partners/supplierApi'
import type { City, Province } from '@/domain/partners/partnerAccount'
import { answer, toAll } from '../server'

/**
 * Ids follow from the order of this list: the first province is 1 and its third city 102. Kept
 * accounts hold these numbers, so new entries belong at the end. Splitting an empty text gives one
 * empty name, which filter(Boolean) removes, so 香港特别行政区 has no cities.
 */
const provinces: (Province & { cities: City[] })[] = Object.entries({
  广东省: '广州市 深圳市 佛山市 东莞市 中山市',
  浙江省: '杭州市 宁波市 绍兴市 嘉兴市',
  江苏省: '南京市 苏州市 南通市',
  福建省: '福州市 厦门市 泉州市',
  上海市: '上海市',
  香港特别行政区: '',
}).map(([provinceName, cities], place) => ({
  id: place + 1,
  provinceName,
  cities: cities
    .split(' ')
    .filter(Boolean)
    .map((cityName, index) => ({ id: (place + 1) * 100 + index, cityName })),
}))

const citiesOf = (provinceId: string | number) => provinces.find(({ id }) => id === Number(provinceId))?.cities ?? []

/**
 * The city is looked for within its province only; an id that isn't found gives an empty name.
 */
export const namesOf = ({ bankProvinceId = '' as string | number, bankCityId = '' as string | number }) => ({
  bankProvinceName: provinces.find(({ id }) => id === Number(bankProvinceId))?.provinceName ?? '',
  bankCityName: citiesOf(bankProvinceId).find(({ id }) => id === Number(bankCityId))?.cityName ?? '',
})

answer(provinceList, () => provinces.map(({ id, provinceName }) => ({ id, provinceName })), toAll)
answer(cityList, ({ provinceId }) => citiesOf(provinceId), toAll)
