import { Editor } from '@tiptap/core'
import { Image } from '@tiptap/extension-image'
import { Placeholder } from '@tiptap/extensions'
import { onBeforeUnmount, shallowRef, triggerRef } from 'vue'
import { uploadFile } from '@/api/admin/file'
import { toast, whileLoading } from '@/platform/dialog'
import { chooseFiles, lighterPhoto } from '@/platform/files'
import { PageLeft } from '@/platform/pages'
import { cleanMarkup } from '../richText/richText'
import { formats, markupOf } from './formats'

interface Settings {
  content: string
  placeholder: string
  label: string
  onChange(html: string): void
}

const PICTURE_WIDTH = 160

/** The editing of a text, without its tools. `editor` tells of every change of text or selection. */
export function useEditor({ content, placeholder, label, onChange }: Settings) {
  /** The editor writes markup in its own way: a text that nobody touched stays as it came. */
  let html = content

  const editor = shallowRef(
    new Editor({
      // What keeps a blank line open for its readers would stand beside the words that fill it
      content: cleanMarkup(content).replaceAll('>&nbsp;</p>', '></p>'),
      extensions: [
        ...formats,
        Placeholder.configure({ placeholder }),
        // A tap would select it unseen, and what is typed next would take its place
        Image.extend({ selectable: false }).configure({
          inline: true,
          allowBase64: true,
          resize: { enabled: true, directions: ['bottom-right'], minWidth: 48, alwaysPreserveAspectRatio: true },
        }),
      ],
      // "1. " and "**" are words of a report, not commands
      enableInputRules: false,
      enablePasteRules: false,
      editorProps: {
        attributes: { class: 'rich-text', role: 'textbox', 'aria-multiline': 'true', 'aria-label': label },
        transformPastedHTML: cleanMarkup,
        // On a picture the browser leaves the cursor where it was, perhaps outside the text
        handleClickOn: (_view, _at, { type, nodeSize }, before): boolean =>
          type.name === 'image' && editor.value.commands.focus(before + nodeSize),
      },
      onTransaction: () => triggerRef(editor),
      onUpdate({ editor: changed }) {
        html = markupOf(changed)
        onChange(html)
      },
    }),
  )
  onBeforeUnmount(() => editor.value.destroy())

  /** The editor keeps its selection while the focus is away, so the picture lands where the cursor stood. */
  async function insertPicture(): Promise<void> {
    const [file] = await chooseFiles({ accept: 'image/*' })
    if (!file) return
    const stored = await whileLoading('正在上传...', async () => {
      const photo = await lighterPhoto(file)
      return uploadFile(photo, photo.name)
    }).catch((error: Error) => {
      if (error instanceof PageLeft) throw error
      toast(`图片上传失败：${error.message}`)
    })
    if (stored === undefined || editor.value.isDestroyed) return
    if (!stored?.fastUrl) return toast('图片上传失败：服务器没有给出图片的地址')
    editor.value.chain().focus().setImage({ src: stored.fastUrl, alt: '图片', width: PICTURE_WIDTH }).run()
    toast('上传成功')
  }

  return { editor, insertPicture, html: () => html }
}
