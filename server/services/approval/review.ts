/*
 * Builds, once at load, the fixed questions for the reviewers of a contract; the questions with
 * set answers share one list of conclusions.
 */
import type { Row } from '../../core/http'
import { idOf } from '../../core/store'

/**
 * The %23 is an encoded hash sign. A bare one would start the fragment of the data address and cut
 * the picture off before its colour.
 */
const icon = (colour: string) =>
  `data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 24 24'><circle cx='12' cy='12' r='10' fill='%23${colour}'/></svg>`

const conclusions = [
  ['符合要求', '1f8a5b'],
  ['基本符合，需补充说明', 'c98a00'],
  ['不符合要求', 'd0342c'],
].map(([reviewConclusion, colour]) => ({
  reviewConclusionId: idOf(`conclusion ${reviewConclusion}`),
  reviewConclusion,
  attachment: icon(colour),
}))

/** What is asked of a contract's reviewers; the last is answered in words. */
export const reviewItems: Row[] = [
  ['合同付款条件是否与业主合同匹配', '付款比例不高于业主合同', '高', '0'],
  ['供方资质是否在有效期内', '营业执照、资质证书、安全生产许可证齐全', '中', '0'],
  ['其他需要说明的风险', '如实填写', '低', '1'],
].map(([reviewContent, reviewIndex, riskControlLevel, reviewType]) => ({
  id: idOf(`review ${reviewContent}`),
  reviewContent,
  reviewIndex,
  riskControlLevel,
  reviewType,
  reviewConclusion: '',
  reviewConclusionId: '',
  attachment: '',
  reviewConclusionDetails: reviewType === '1' ? null : conclusions,
}))
