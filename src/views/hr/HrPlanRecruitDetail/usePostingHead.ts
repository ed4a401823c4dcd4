import { labelOf } from '@/api/admin/dict'
import type { Posting } from '@/api/hr/recruitment'
import { useDict } from '@/components/useDict'
import { issueDateFormatter, locationFormatter, salaryOf } from '../recruitment/texts'

/** A posting in short, for its card and the top of its page. */
export function usePostingHead() {
  const degrees = useDict('hr_degree')
  const bands = useDict('salary_expectation')
  return (posting: Posting) => ({
    title: posting.desiredPosition,
    salary: salaryOf(posting.salaryExpectation, bands.value),
    tags: [
      ...locationFormatter(posting.destinationArea),
      labelOf(degrees.value, posting.educationRequirement) || posting.educationRequirement,
      posting.number && `招${posting.number}人`,
    ],
    who: { name: posting.createUser, note: posting.ogn },
    date: issueDateFormatter(posting.issueDate),
  })
}
