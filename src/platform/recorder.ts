import { filePath } from './files'
import { phoneApp, type PhoneRecorder } from './phoneApp'

export interface Recording {
  /** ends in the format */
  path: string
  milliseconds: number
}

export interface Recorder {
  /** until the microphone is open */
  started: Promise<void>
  /** answers what was recorded; before it has started there is nothing to record any more */
  stop(): void
  cancel(): void
}

/** Why nothing can be recorded: the device has no microphone at work, or the user does not allow its use. */
export class NoMicrophone extends Error {
  constructor(readonly reason: 'off' | 'refused') {
    super(`no microphone: ${reason}`)
  }
}

async function microphone(): Promise<MediaStream> {
  if (!navigator.mediaDevices) throw new NoMicrophone('refused')
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: true })
  } catch (error) {
    const refused = error instanceof DOMException && ['NotAllowedError', 'SecurityError'].includes(error.name)
    throw new NoMicrophone(refused ? 'refused' : 'off')
  }
}

type Done = (recording: Recording) => void

/** Nobody waits for the microphone any more. */
type IsOver = () => boolean
/** What stops a recorder; nothing if it has not begun. */
type Stop = (() => void) | undefined

/** Browsers write no MP3: each records in its own format. */
async function recordInBrowser(longest: number, done: Done, isOver: IsOver): Promise<Stop> {
  const stream = await microphone()
  const close = (): void => stream.getTracks().forEach((track) => track.stop())
  if (isOver()) return void close()
  const recorder = new MediaRecorder(stream)
  const pieces: Blob[] = []
  const start = performance.now()
  const stop = (): void => {
    if (recorder.state !== 'inactive') recorder.stop()
  }
  const timer = setTimeout(stop, longest)
  recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
  recorder.addEventListener('stop', async () => {
    clearTimeout(timer)
    close()
    const milliseconds = performance.now() - start
    const ending = recorder.mimeType.includes('mp4') ? 'm4a' : 'webm'
    done({ path: await filePath(new Blob(pieces, { type: recorder.mimeType }), `voice.${ending}`), milliseconds })
  })
  recorder.start()
  return stop
}

async function recordOnPhone(recorder: PhoneRecorder, duration: number, done: Done, isOver: IsOver): Promise<Stop> {
  const answer = await recorder.permission()
  if (answer !== null && answer !== 1) throw new NoMicrophone(answer === 2 ? 'off' : 'refused')
  if (isOver()) return undefined
  const start = performance.now()
  recorder.start({ duration, sampleRate: 44_100, format: 'mp3' }, (path, milliseconds) =>
    done({ path, milliseconds: milliseconds ?? performance.now() - start }),
  )
  return () => recorder.stop()
}

/** Records; `done` gets the recording when it was stopped, by the caller or by its longest time. */
export function record(longest: number, done: Done): Recorder {
  let stop: Stop
  let [isOver, isWanted] = [false, true]
  const finish: Done = (recording) => {
    stop = undefined
    if (isWanted) done(recording)
  }
  const native = phoneApp()?.recorder
  const end = (): void => {
    isOver = true
    stop?.()
  }
  return {
    started: (native
      ? recordOnPhone(native, longest, finish, () => isOver)
      : recordInBrowser(longest, finish, () => isOver)
    ).then((started) => void (stop = started)),
    stop: end,
    cancel() {
      isWanted = false
      end()
    },
  }
}
