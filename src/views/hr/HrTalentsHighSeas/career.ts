import { labelOf } from '@/api/admin/dict'
import type { Talent } from '@/api/hr/recruitment'
import type { DictItem } from '@/api/types'
import { formatMoney, inputNumber, type MaybeAmount } from '@/util/money'
import { joined, monthsOf } from '../recruitment/texts'

interface Station {
  title: string
  period?: string
  /** empty ones are not shown */
  notes: string[]
  tags?: string[]
}

const figure = (label: string, value: MaybeAmount, unit: string): string => {
  const text = formatMoney(inputNumber(value))
  return text && `${label} ${text}${unit}`
}

/** What a talent has done, by heading. Only his own organisation reads the names of his projects. */
export function careerOf(
  talent: Talent,
  readerOgnId: string | undefined,
  { degrees, units }: Record<'degrees' | 'units', DictItem[]>,
): Record<string, Station[] | undefined> {
  const isOwn = Boolean(readerOgnId) && String(talent.createOgnId) === String(readerOgnId)
  return {
    工作履历: talent.sysMyWorkhistoryList?.map((work) => ({
      title: work.ognName,
      period: monthsOf(work.startDate, work.endDate) + (work.startDate && !work.endDate ? '至今' : ''),
      notes: [joined(work.deptName, work.posName)],
    })),
    项目履历: talent.sysMyProjectresumeList?.map((project) => ({
      title: isOwn ? project.projectName : '*********',
      period: monthsOf(project.startDate, project.endDate),
      notes: [
        figure('工程规模', project.scale, labelOf(units, project.floorageUnit)),
        figure('合同金额', project.contractMoney, '元'),
        project.posName,
      ],
      tags: [project.patternLine, project.productLineName].filter(Boolean),
    })),
    学习经历: talent.sysMyStudyexperienceList?.map((study) => ({
      title: study.school,
      period: [study.admissionDate, study.graduationDate].map((date) => date?.slice(0, 4)).join('-'),
      notes: [joined(labelOf(degrees, study.degree), study.major)],
    })),
    资格证书: talent.sysMyCerinfoList?.map((certificate) => ({
      title: certificate.cerinfoClassificationName,
      notes: [certificate.cerinfoMajor],
    })),
  }
}
