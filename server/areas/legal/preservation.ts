/*
 * Builds the samples about frozen property: registration, change, renewal, substitution and
 * unsealing. Registrations follow the first instance, and the other kinds follow a completed
 * registration. No document hands the account on; each derives it again from the first instance,
 * which keeps number, bank and frozen sum alike across a case. Only the end of the freeze depends
 * on the document's date.
 */
import dayjs from 'dayjs'
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { rowsOf, text, type Row } from '../../core/http'
import { daysAfter } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { hash } from '../../services/samples/scene'
import { factsOf, follow, labelsOf, share } from './cases'
import { FIRM } from './data'

export const REGISTER = '/la/LaAttachmentRegister'
export const CHANGE = '/la/LaAttachmentChange'
export const RENEWAL = '/la/LaAttachmentRenewal'
export const SUBSTITUTION = '/la/LaAttachmentSubstitution'
export const UNSEAL = '/la/LaAttachmentUnseal'

/** Days from the filing of a case. */
const THAWED = 670

const nameOf = (parties: unknown) => text(rowsOf(parties)[0]?.disputingName)

/** The account of the defendant that is frozen for a year when a case begins, and renewed each year up to `day`. */
export function accountOf(first: Row, day = '') {
  const number = hash(text(first.caseCode))
  const affiliatedBank = String(number % 5)
  // Sorting the two dates as text puts the earlier first, so a recent case is never frozen on a
  // day still to come.
  const [freezeDate] = [daysAfter(first.crimeDate, 6), dayjs().format('YYYY-MM-DD')].toSorted()
  // Counting from the filing, a freeze on day 6 ends on day 370. For day 670 one step moves that
  // to 735, and the loop stops. An empty day is an invalid date that compares as false, so the
  // first end stands.
  let endDate = daysAfter(freezeDate, 364)
  while (dayjs(endDate).isBefore(day)) endDate = daysAfter(endDate, 365)
  return {
    affiliatedBank,
    accountName: nameOf(first.laFirstDefendantList),
    affiliatedUnit: nameOf(first.laFirstDefendantList),
    bankAccount: `32990188${String(number).padStart(10, '0')}`,
    accountType: '1',
    bankName: `${labelOf('la_yhhb', affiliatedBank)}滨江支行`,
    freezeDate,
    accountBalance: first.amount,
    frozenAmount: share(first.capital, 0.7),
    startDate: freezeDate,
    endDate,
  }
}

/**
 * The order matters: ourPosition and joinder also come from factsOf, and the later entries must
 * replace them.
 */
const caseRef = (first: Row): Row => ({
  ...factsOf(first),
  ...labelsOf(first),
  lawcaseCode: first.caseCode,
  ifConclude: '审理中',
  ifDutyMain: FIRM,
  // A label without its code, and words in the place of one
  ourPosition: null,
  joinder: labelOf('la_gtss', first.joinder),
  joinderLabel: null,
  ifProjectSuitLabel: labelOf('t_or_f', first.ifProjectSuit),
})
const noLand = { landstartDate: '', landendDate: '' }

export function installPreservation(context: Context): void {
  follow(context, REGISTER, { days: 6, once: true }, ({ first, oldest }) => {
    const account = accountOf(first)
    // Only the oldest registration is shown as thawed. Its date uses the same day count as the
    // unsealing document, so the two agree.
    const attachmentStatus = oldest ? '3' : '0'
    return {
      ...caseRef(first),
      ...account,
      executiveUnit: nameOf(first.laFirstPlaintiffList),
      executiveCode: text(first.caseNo).replace('民初', '执保'),
      remarks: '账户余额不足，按实有金额冻结。',
      attachmentStatus,
      thawDate: oldest ? daysAfter(first.crimeDate, THAWED) : '',
      thawType: oldest ? '2' : '',
      affiliatedBankLabel: labelOf('la_yhhb', account.affiliatedBank),
      accountTypeLabel: labelOf('la_zhlx', account.accountType),
      attachmentStatusLabel: labelOf('preservation_status', attachmentStatus),
    }
  })

  // The end date is worked out for the day of the document itself. Fields from tell come last and
  // win over those of the case, as the substitution's amount does.
  const about = (api: string, days: number, tell: (account: ReturnType<typeof accountOf>, date: string) => Row) =>
    follow(context, api, { after: REGISTER, days, once: true }, ({ first, date }) => ({
      ...caseRef(first),
      ...tell(accountOf(first, date), date),
    }))

  // A frozen sum of 700,000 is raised to 840,000.
  about(CHANGE, 110, (account) => ({
    ...noLand,
    bechangeAmount: account.frozenAmount,
    afchangeAmount: share(account.frozenAmount, 1.2),
    assetTypeId: '0',
    assetType: labelOf('la_bqzclx', '0'),
    specificInformation: '追加冻结该账户新到账的存款。',
    remarks: '首次冻结金额不足，账户近期有款项进入。',
    depositstartDate: account.startDate,
    depositendDate: account.endDate,
    details: [{ ...account, befrozenAmount: share(account.frozenAmount, 1.2) }],
  }))
  // Day 355 still lies within the first freeze, so the renewal runs from day 371 to 735, the same
  // end that accountOf finds for later documents.
  about(RENEWAL, 355, (account) => ({
    ...noLand,
    remarks: '冻结期限即将届满，案件尚未审结。',
    specificInformation: '继续冻结原账户存款一年。',
    depositstartDate: daysAfter(account.endDate, 1),
    depositendDate: daysAfter(account.endDate, 365),
    details: [{ ...account, afendDate: daysAfter(account.endDate, 365) }],
  }))
  about(SUBSTITUTION, 460, (account) => {
    const { bankAccount, frozenAmount, startDate, endDate, accountName } = account
    // Another account and a property each replace a quarter. For 700,000 that is 175,000 apiece
    // and 350,000 together; doubling the rounded quarter keeps the total equal to its parts.
    const replaced = share(frozenAmount, 0.25)
    return {
      ...account,
      frozenAccount: bankAccount,
      replacementBalance: frozenAmount,
      replacementAmount: frozenAmount,
      amount: money(decimal(replaced).times(2)),
      depositstartDate: startDate,
      depositendDate: endDate,
      replacementTypeId: '0,1',
      replacementType: '银行存款,房产',
      replacementDescription: '该账户用于发放工资，以另一账户和房产置换半数冻结存款。',
      details: [account],
      detailsBank: [{ ...account, bankAccount: bankAccount.replace('0188', '0266'), replacementAmount: replaced }],
      detailsGuarantee: [],
      detailsReal: [
        {
          name: '云栖路 16 号商铺',
          ownershipUnit: accountName,
          estateCertificate: '江(2019)江州市不动产权第0031562号',
          assetValue: share(frozenAmount, 0.8),
          replacementAmount: replaced,
        },
      ],
    }
  })
  about(UNSEAL, THAWED, (account, date) => ({
    remarks: '账户存款已划拨，法院裁定解除冻结。',
    details: [{ ...account, thawDate: date, thawType: '2' }],
  }))
}
