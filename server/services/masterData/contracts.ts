/*
 * Builds contract rows from seeds and project rows. contractRow lays the agreed terms over the
 * common fields of a completed document, with contractTerms joining project and supplier by name
 * and working out lines, totals and tax. ownerContractRow does the like for the contract with a
 * project's owner, taking most terms from the project row. manyContracts multiplies the seeds, and
 * its results have the same shape as the handwritten ones.
 */
import { money } from '../../core/amounts'
import { contracts, type ContractSeed } from './data'
import { labelOf } from '../dictionaries/data'
import { pick, text, type Row } from '../../core/http'
import { day, idOf } from '../../core/store'
import { completed } from './completed'

export function contractRow(contract: ContractSeed, i: number, projects: Row[], suppliers: Row[], author: Row): Row {
  // Both id and contractId derive from this name, so they are equal, and two contracts need
  // different names within a project to stay apart.
  const name = `contract ${contract.project} ${contract.name}`
  // The position counts from 1: index 4 ends in 005. Padding does not cut, so index 1000 ends in
  // 1001.
  const code = `HT${day(contract.signed).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`
  return {
    ...completed(name, code, author, day(contract.signed)),
    contractId: idOf(name),
    contractCode: code,
    ...contractTerms(contract, name, projects, suppliers),
  }
}

/** What has been agreed on, with whom, and for which project. */
export function contractTerms(contract: ContractSeed, name: string, projects: Row[], suppliers: Row[]): Row {
  const { kind, rate } = contract
  // An unknown project or supplier becomes an empty row: its fields are then undefined, and the
  // contract is still built.
  const project = projects.find((row) => row.projectAbbreviation === contract.project) ?? {}
  const supplier = suppliers.find((row) => row.name === contract.supplier) ?? {}
  // A line's id depends on its position, so reordering the lines changes ids. The material id
  // depends on item and spec alone and is therefore shared between contracts.
  const details = contract.lines.map(([item, spec, unit, aspect, number, price], line) => {
    // Tax is taken out of this amount: 1200 at 3842 with a rate of 13 makes 4,610,400, of which
    // 4,080,000 is net and 530,400 is tax.
    const amount = number * price
    return {
      id: idOf(`${name} ${line}`),
      materialId: idOf(`material ${item} ${spec}`),
      material: item,
      workId: idOf(`material ${item} ${spec}`),
      work: item,
      spec,
      unit,
      aspect,
      number: String(number),
      price: String(price),
      priceNotTax: money(price / (1 + rate / 100)),
      tax: money(amount - amount / (1 + rate / 100)),
      amount: money(amount),
      amountNotTax: money(amount / (1 + rate / 100)),
      remark: '',
    }
  })
  // Adds up the plain products, before money() is applied to any of them, so the line amounts in
  // details are not parsed back.
  const total = contract.lines.reduce((sum, [, , , , number, price]) => sum + number * price, 0)
  // Many codes are the same for all contracts. The seed decides the kind, the valuation type
  // through net, and the tax type, which is '1' only at a rate of 3.
  return {
    contractTypeId: kind,
    contractType: labelOf('pm_ba_supplier', kind),
    contractName: contract.name,
    projectId: project.id,
    projectName: project.projectAbbreviation,
    projectCode: project.projectCode,
    parentProjectId: project.mainId,
    itemDate: project.itemDate,
    owner: project.owner,
    signCompanyId: project.ognId,
    signCompany: labelOf('pm_contract_qualification', '0'),
    signTypeId: '0',
    signType: labelOf('sign_type', '0'),
    supplierId: supplier.id,
    supplier: supplier.name,
    creditCode: supplier.creditCode,
    qualificationId: '0',
    supplierManager: supplier.supplierManager,
    supplierManagerPhone: supplier.supplierManagerPhone,
    contractNatureId: '0',
    contractNature: labelOf('contract_nature', '0'),
    taxTypeId: rate === 3 ? '1' : '0',
    valuationTypeId: contract.net ? '0' : '1',
    valuationType: labelOf('valuation_type', contract.net ? '0' : '1'),
    money: money(total),
    inStockMoney: money(total),
    billTypeId: '0',
    billType: labelOf('bill_type', '0'),
    rateTax: String(rate),
    amountTax: money(total - total / (1 + rate / 100)),
    substance: contract.lines.map(([item]) => item).join('、'),
    currencyId: '0',
    currency: labelOf('currency_type', '0'),
    paymentTypeId: '0',
    paymentType: labelOf('payment_type', '0'),
    advanceCharge: '1',
    appointmentTypeId: '4',
    appointmentType: labelOf('pm_advance_guarantee_type', '4'),
    argueType: '协商，协商不成向工程所在地人民法院提起诉讼',
    startDate: day(contract.signed + 7),
    endDate: project.endDate,
    isMaDetailed: '1',
    isLsDetailed: '1',
    isMpDetailed: '1',
    isElDetailed: '1',
    isElcDetailed: '1',
    isMpcDetailed: '1',
    isAllowedOutMp: '1',
    details,
  }
}

export function ownerContractRow(project: Row, i: number, author: Row): Row {
  const name = `owner contract ${project.projectAbbreviation}`
  const code = `YZ${text(project.itemDate).replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`
  // A missing or non-numeric amount counts as 0, so the sums below never become NaN.
  const amount = Number(project.contractAmount) || 0
  // Names of the fields copied unchanged from the project. The pieces join into one string, so the
  // space that ends a piece must stay, or two names would fuse.
  const shared =
    'itemDate ownerId owner modelAppId modelApp modelLineId modelLine qualificationId areaId area address manageId ' +
    'manage tenderee tenderer taxTypeId taxType startDate endDate depositTypeId depositType depositRatio'
  // Later entries win: the fields written out below override those picked from the project. The
  // rate '9' and the divisor 1.09 belong together; an amount of 109,000,000 contains 9,000,000 of
  // tax.
  return {
    ...completed(name, code, author, text(project.itemDate)),
    ...pick(project, shared.split(' ')),
    contractId: idOf(name),
    projectId: project.id,
    projectName: project.projectAbbreviation,
    projectCode: project.projectCode,
    parentProjectId: project.mainId,
    contractName: `${project.projectAbbreviation}施工总承包合同`,
    contractCode: code,
    contractTypeId: '0',
    contractType: labelOf('job_contract_method', '0'),
    jobTypeId: '0',
    signCompanyId: project.ognId,
    signCompany: labelOf('pm_contract_qualification', '0'),
    unitNature: '0',
    insdustryType: '0',
    qualityStandId: '0',
    qualityStand: labelOf('quality_stand', '0'),
    money: money(amount),
    amountOwnerSub: money(amount * 0.08),
    rateTax: '9',
    amountTax: money(amount - amount / 1.09),
    substance: '施工图范围内全部工程内容',
    paymentTypeId: '0',
    paymentType: labelOf('payment_type', '0'),
  }
}

export function manyContracts(projects: Row[]): ContractSeed[] {
  // Fills up to 2000 together with the handwritten contracts. Projects must not be empty, since
  // the index would be NaN and the property access would throw.
  return Array.from({ length: 2000 - contracts.length }, (_, i) => {
    const model = contracts[i % contracts.length]
    const project = text(projects[i % projects.length].projectAbbreviation)
    // The running number keeps names, and so the ids made from them, distinct. Signing days spread
    // from 20 to 719 days ago: i = 60 gives -20 - 80 = -100. The spread is shallow, so lines is
    // the model's own array and must not be changed in place.
    return { ...model, project, name: `${model.name}（${i + 1}）`, signed: -20 - ((i * 13) % 700) }
  })
}
