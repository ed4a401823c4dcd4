/** What the codes of a contract mean, be it a bid's, a project's or the office's. */

/** A contract sets its prices without tax or with it. */
export const WITHOUT_TAX = '0'
export const WITH_TAX = '1'

/** A contract that was signed electronically has its signed text at the signature service. */
export const isElectronic = ({ signTypeId }: { signTypeId: string }): boolean => signTypeId === '1'

/** Forms of guarantee that name no share of the sum. */
const WITHOUT_RATIO = ['3', '4']
export const hasRatio = (guarantee: string): boolean => Boolean(guarantee) && !WITHOUT_RATIO.includes(guarantee)
