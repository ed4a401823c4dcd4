/** What older browsers lack and we or our libraries need. `inert` came last: who has it has them all, and skips this file. */
import 'wicg-inert'
// The editor
import 'core-js/modules/es.array.find-last'
// The editor and the chart of a process
import 'core-js/modules/es.object.has-own'
// The chart of a process
import 'core-js/modules/web.structured-clone'
