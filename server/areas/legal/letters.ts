/*
 * Provides sample values for lawyer letters, where the four lists mapped from the disputes keep
 * their order, so that one position names the organisation, law firm, type and claim of the same
 * dispute.
 */
import type { Context } from '../../core/context'
import { disputes, FIRM, owed } from './data'

export function installLetters({ sample }: Context): void {
  sample('/la/LaLawyerLetter', {
    values: {
      letterogn: disputes.map(([opponent, , sues]) => (sues ? FIRM : opponent)),
      lawfirm: disputes.map(([, , sues]) => (sues ? '江州正衡律师事务所' : '江州汇理律师事务所')),
      ogntype: disputes.map(([, , sues]) => (sues ? '2' : '1')),
      lettercontent: disputes.map(([, cause]) => `要求自收函之日起十日内付清到期${owed[cause]}，逾期将提起诉讼。`),
      lettertype: ['0', '1'],
      lettertypeother: [''],
      ognbranchname: [FIRM],
      involvedprojects: ['0'],
      letterfrequency: ['1', '2', '1'],
      identity: ['法定代表人', '财务负责人', '代理律师'],
    },
  })
}
