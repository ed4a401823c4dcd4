import { filePath } from './files'
import { phoneApp, type PhoneRecorder } from './phoneApp'

export interface Recording {
  /** ends in the format */
  path: string
  milliseconds: number
}

export interface RunningRecorder {
  /** answers what was recorded */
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

/** Browsers write no MP3: each records in its own format. Answers the function that stops it. */
async function recordInBrowser(longest: number, done: Done): Promise<() => void> {
  const stream = await microphone()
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
    for (const track of stream.getTracks()) track.stop()
    const milliseconds = performance.now() - start
    const ending = recorder.mimeType.includes('mp4') ? 'm4a' : 'webm'
    done({ path: await filePath(new Blob(pieces, { type: recorder.mimeType }), `voice.${ending}`), milliseconds })
  })
  recorder.start()
  return stop
}

async function recordOnPhone(recorder: PhoneRecorder, duration: number, done: Done): Promise<() => void> {
  const answer = await recorder.permission()
  if (answer !== null && answer !== 1) throw new NoMicrophone(answer === 2 ? 'off' : 'refused')
  const start = performance.now()
  recorder.start({ duration, sampleRate: 44_100, format: 'mp3' }, (path, milliseconds) =>
    done({ path, milliseconds: milliseconds ?? performance.now() - start }),
  )
  return () => recorder.stop()
}

/** Starts to record; `done` gets the recording when it was stopped, by the caller or by its longest time. */
export async function startRecorder(longest: number, done: Done): Promise<RunningRecorder> {
  let wanted = true
  const finish: Done = (recording) => {
    if (wanted) done(recording)
  }
  const native = phoneApp()?.recorder
  const stop = await (native ? recordOnPhone(native, longest, finish) : recordInBrowser(longest, finish))
  return {
    stop,
    cancel() {
      wanted = false
      stop()
    },
  }
}
