/** The system's own channels, by the kind of notice that they bring. */
export const channelMarks: Record<string, { icon: string; hue: string }> = {
  actChannel: { icon: 'stamp', hue: 'teal' },
  TaskChannel: { icon: 'todo', hue: 'violet' },
  NoticeChannel: { icon: 'bell', hue: 'blue' },
  systemNoticeChannel: { icon: 'info', hue: 'slate' },
  riskWarnChannel: { icon: 'warn', hue: 'orange' },
}
