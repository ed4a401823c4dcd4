import { aboutViolation } from '../violation'

export default aboutViolation('/customer/CustomerViolation')
