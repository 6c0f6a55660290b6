export * from '@/domain/numberRules'
