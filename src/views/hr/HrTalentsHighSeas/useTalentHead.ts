import { labelOf } from '@/api/admin/dict'
import type { Talent } from '@/api/hr/recruitment'
import { useDict } from '@/components/useDict'
import { issueDateFormatter, joined, locationFormatter, salaryOf } from '../recruitment/texts'

/** A talent in short, for his card and the top of his page. */
export function useTalentHead() {
  const genders = useDict('hr_gender')
  const bands = useDict('salary_expectation')
  const departures = useDict('fastest_departure_time')
  return (talent: Talent) => {
    const departure = labelOf(departures.value, talent.fastestDepartureTime).replaceAll(',', '、')
    const { sex, age, seniority } = talent
    return {
      title: talent.desiredPosition,
      salary: salaryOf(talent.salaryExpectation, bands.value),
      tags: [...locationFormatter(talent.destinationArea), departure && `${departure}可离任`],
      who: {
        name: talent.name || talent.createUser,
        note: joined(labelOf(genders.value, sex), age && `${age}岁`, seniority && `工龄${seniority}年`),
      },
      date: issueDateFormatter(talent.issueDate),
    }
  }
}
