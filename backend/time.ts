import dayjs from 'dayjs'

/** The moment as the records keep it. */
export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/** A day counted from today, so that the demonstration never grows old. */
export const day = (fromToday = 0) => dayjs().add(fromToday, 'day').format('YYYY-MM-DD')
