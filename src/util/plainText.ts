/** The words of markup, and nothing else. */
export function plainText(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  for (const element of body.querySelectorAll('script, style')) element.remove()
  return body.textContent.replace(/\s+/g, ' ').trim()
}
