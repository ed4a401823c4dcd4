export interface Recording {
  file: Blob
  /** ends in the format */
  name: string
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

/** Starts to record; `done` gets the recording when it was stopped, by the caller or by its longest time. */
export async function startRecorder(longest: number, done: (recording: Recording) => void): Promise<RunningRecorder> {
  const stream = await microphone()
  const recorder = new MediaRecorder(stream)
  const pieces: Blob[] = []
  const start = performance.now()
  let wanted = true
  const stop = (): void => {
    if (recorder.state !== 'inactive') recorder.stop()
  }
  const timer = setTimeout(stop, longest)
  recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
  recorder.addEventListener('stop', () => {
    clearTimeout(timer)
    for (const track of stream.getTracks()) track.stop()
    const milliseconds = performance.now() - start
    const ending = recorder.mimeType.includes('mp4') ? 'm4a' : 'webm'
    if (wanted) done({ file: new Blob(pieces, { type: recorder.mimeType }), name: `voice.${ending}`, milliseconds })
  })
  recorder.start()
  return {
    stop,
    cancel() {
      wanted = false
      stop()
    },
  }
}
