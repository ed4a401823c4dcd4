/*
 * Binds the shared cost registration to tableType '0', with three smart names.
 */
import { costRegistration } from '../registration'

export default costRegistration('0', ['projectName', 'includeTax', 'createUser'])
