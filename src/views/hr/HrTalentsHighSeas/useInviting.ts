import { cancelInviteId, getInvitation, getTalent, sendInvitation, type Invitation } from '@/api/hr/recruitment'
import { byKeys, useAdding } from '@/router/useAdding'

/** Sends the invitation of a form, once. Invitations have no list: the talent names the one that the user has sent. */
export const useInviting = () =>
  useAdding<Invitation>({
    add: sendInvitation,
    async newest({ mainId }) {
      const id = (await getTalent(mainId))?.inviteId
      return id ? [await getInvitation(id)] : []
    },
    read: getInvitation,
    differing: byKeys('linkman', 'linkmanPhone', 'invitePosition', 'responsibilityStatement'),
    amend: (changes, stored) => cancelInviteId({ ...stored, ...changes }),
  })
