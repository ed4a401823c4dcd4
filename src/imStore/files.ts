/*
 * Sends files as chat messages, fills the media preview, and keeps the progress of downloads and
 * of uploads made outside of messages. For sending, the kind of file decides the message content,
 * and pictures and videos get a thumbnail first. A big upload asks the client for an address,
 * transfers the file in the way the server names, and records its course in a shared list. These
 * lists are replaced rather than changed in place, with entries found by message key or remote
 * address.
 */
import { endingOf } from '@/util/fileKind'
import { upload } from '@/platform/http'
import wfc from '@/wfc/client/wfcManager'
import {
  FileMessageContent,
  ImageMessageContent,
  VideoMessageContent,
  type CompositeMessageContent,
  type MediaMessageContent,
  type MessageContentMediaType,
  type PickedFile,
} from '@/wfc/messages'
import type { Conversation, Message } from '@/wfc/model'
import type { Long } from '@/wfc/util/long'
import { imageThumbnail, videoDuration, videoThumbnail } from '@/wfc/util/thumbnail'
import { getFiletypeIcon, getMediaType, humanSize } from './imHelper'
import { messageKey } from './messages'
import {
  sharedConversationState as state,
  sharedMiscState as misc,
  type BigUpload,
  type Download,
  type PreviewItem,
} from './state'

// --- messages with a file

const bare = (dataUri: string | null): string | undefined => dataUri?.slice(dataUri.indexOf(',') + 1)

async function contentOf(source: string | PickedFile, duration?: number): Promise<MediaMessageContent> {
  const path = typeof source === 'string' ? source : (source.path ?? '')
  // A duration of 0 also counts as given, so the comparison is with undefined and not a test for
  // truth.
  const kind = duration === undefined ? getMediaType(endingOf(path)) : 'video'
  if (kind === 'doc') return new FileMessageContent(source)
  // The message takes the thumbnail without its data address: 'data:image/png;base64,AAAA' becomes
  // 'AAAA', and null becomes undefined.
  if (kind === 'pic') return new ImageMessageContent(source, undefined, bare(await imageThumbnail({ path })))
  // Both are read from the file side by side; a duration above 0 saves reading it. Fractions are
  // rounded up, so 3.2 seconds are sent as 4.
  const [thumbnail, seconds] = await Promise.all([videoThumbnail({ path }), duration || videoDuration({ path })])
  return new VideoMessageContent(source, undefined, bare(thumbnail), Math.ceil(seconds))
}

/**
 * Sends a picture, a video or a file, as the end of its name says. With a duration it is a video whatever its name;
 * 0 has its length read from the file.
 */
export async function sendFile(
  conversation: Conversation,
  fileOrPath: string | PickedFile,
  duration?: number,
): Promise<void> {
  wfc.sendConversationMessage(conversation, await contentOf(fileOrPath, duration))
}

// --- preview

type MediaMessage = Message & { messageContent: ImageMessageContent | VideoMessageContent }
const isMedia = (message: Message): message is MediaMessage =>
  message.messageContent instanceof ImageMessageContent || message.messageContent instanceof VideoMessageContent

/**
 * The index counts pictures and videos only. In a chat of text, picture, text and video, starting
 * at the video gives 1. If nothing matches, findIndex gives -1 and the preview starts at 0.
 */
function preview(messages: readonly Message[], isFirst: (message: Message) => boolean): void {
  const media = messages.filter(isMedia)
  state.previewMediaItems = media.map(({ messageContent: { address, thumbnail } }): PreviewItem => ({
    src: address,
    thumb: thumbnail ? `data:image/png;base64,${thumbnail}` : '',
    autoplay: true,
  }))
  state.previewMediaIndex = Math.max(0, media.findIndex(isFirst))
}

/** Fills the preview with the message, or with all pictures and videos of the open chat when it stands there. */
export function previewMessage(message: Message, allOfConversation: boolean): void {
  const isIt = ({ messageId }: Message): boolean => messageId === message.messageId
  const held = state.currentConversationMessageList
  // A message that the open chat does not hold is shown alone, even if all were asked for.
  preview(allOfConversation && held.some(isIt) ? held : [message], isIt)
}

export function previewCompositeMessage({ messages }: CompositeMessageContent, messageUid: Long): void {
  preview(messages, (message) => message.messageUid === messageUid)
}

// --- downloads

export const getDownloadingMessageStatus = (message: Message): Download | undefined =>
  state.downloadingMessages.find(({ key }) => key === messageKey(message))

export const isDownloadingMessage = (message: Message): boolean => !!getDownloadingMessageStatus(message)

/**
 * Sets the progress of a message, or removes its entry when none is given. The old entry is taken
 * out first, so a key never stands twice.
 */
export function setDownload(message: Message, progress?: Omit<Download, 'key'>): void {
  const key = messageKey(message)
  const others = state.downloadingMessages.filter((download) => download.key !== key)
  state.downloadingMessages = progress ? [...others, { key, ...progress }] : others
}

// --- uploads outside of messages

/** The media server gives either a form address with key and token, or a plain one that takes the bytes. */
async function put(
  file: File,
  uploadUrl: string,
  uploadType: number,
  started: (abort: () => void) => void,
  onProgress: (percent: number) => void,
): Promise<number> {
  if (uploadType === 1) {
    // The address carries three parts divided by question marks: 'u?t?k' gives url 'u', token 't'
    // and key 'k'.
    const [url = '', token = '', key = ''] = uploadUrl.split('?')
    // Encoded because a header cannot carry every character that a file name may have, and a quote
    // would end the value early.
    const headers = { 'content-disposition': `attachment; filename="${encodeURIComponent(file.name)}"` }
    const { done, abort } = upload({ url, file, name: file.name, headers, fields: { key, token }, onProgress })
    // Called before the wait, so that the upload is listed and can be stopped while it runs.
    started(abort)
    return (await done).statusCode
  }
  const life = new AbortController()
  // Stopping makes fetch reject, which the caller handles like any other failure.
  started(() => life.abort())
  const headers = { 'content-type': 'application/octet-stream' }
  // fetch reports no upload progress, so onProgress is not called on this path.
  return (await fetch(uploadUrl, { method: 'PUT', body: file, headers, signal: life.signal })).status
}

export function uploadBigFile(
  file: File,
  mediaType: MessageContentMediaType,
  onProgress?: (loaded: number, total: number) => void,
  onSuccess?: (name: string, remoteUrl: string) => void,
  onFail?: (error: unknown) => void,
): void {
  const { name, size } = file
  const type = 'application/octet-stream'
  const send = async (uploadUrl: string, remoteUrl: string, uploadType: number): Promise<void> => {
    // Finds the record by its remote address and leaves other running uploads as they are; with no
    // such record nothing changes.
    const change = (record: Partial<BigUpload>): void => {
      misc.uploadBigFiles = misc.uploadBigFiles.map((one) =>
        one.remoteUrl === remoteUrl ? { ...one, ...record } : one,
      )
    }
    const start = (abort: () => void): void => {
      // Status 1 is running, 2 done and 3 failed; abort is taken away once the upload has ended.
      const record: BigUpload = {
        remoteUrl,
        name,
        size,
        _sizeStr: humanSize(size),
        _fileIconName: getFiletypeIcon(endingOf(name)),
        status: 1,
        progress: 0,
        abort,
      }
      misc.uploadBigFiles = [...misc.uploadBigFiles, record]
    }
    const move = (progress: number): void => {
      change({ progress })
      // Turns the percentage back into bytes: 30 percent of 5000 is reported as 1500.
      onProgress?.(Math.round((size * progress) / 100), size)
    }
    try {
      // An answer with another status does not reject by itself. Throwing sends it down the same
      // path as a broken connection, with -1 as the error.
      if ((await put(file, uploadUrl, uploadType, start, move)) !== 200) throw -1
      change({ status: 2, progress: 100, abort: undefined })
      onSuccess?.(name, remoteUrl)
    } catch (error) {
      change({ status: 3, abort: undefined })
      onFail?.(error)
    }
  }
  // If no address is given, onFail is called and no record appears, since start has not run.
  wfc.getUploadMediaUrl(
    name,
    mediaType,
    type,
    (uploadUrl, remoteUrl, _backup, uploadType) => void send(uploadUrl, remoteUrl, uploadType),
    (error) => onFail?.(error),
  )
}
