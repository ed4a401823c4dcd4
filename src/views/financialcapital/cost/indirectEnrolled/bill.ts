/*
 * Binds the shared cost registration to tableType '1', with projectName as its one smart name.
 */
import { costRegistration } from '../registration'

export default costRegistration('1', ['projectName'])
