import { Config, publicFile } from '@/config'

/** What the panel offers, category by category. */
const faces =
  '😀 😁 😂 🤣 😅 😊 😍 😘 😜 🤔 😏 😎 😌 😴 😮 😲 😳 😟 😢 😭 😤 😡 🤯 🥵 🥶 🤒 😷 🤝 🙏 👍 👎 👌 ✌️ 💪 👏 🙌 👋 ✋ 👉 👇 ☝️ ✅'
const site =
  '👷 🏗️ 🏢 🏭 🚧 🧱 🔨 🔧 🪛 🔩 🪚 📐 📏 🦺 ⛑️ 🚜 🚚 🚛 ⛽ 🔌 💡 🧯 ⚠️ 🚨 📋 📝 📅 📌 📎 📷 📞 💰 📈 📦 🔑 ☀️ 🌧️ ⛈️ ❄️ 🌬️ ☕ 🍚'

export const emojiCategories = [
  { icon: '😀', name: '表情', emojis: faces.split(' ') },
  { icon: '🔧', name: '工地', emojis: site.split(' ') },
]

/** Drawn for this app, under /static/stickers. */
export const stickers = ['收到', '好的', '辛苦了', '加油', '注意安全', '验收通过', '马上到', '下班了']

const fileOf = (place: number): string => `static/stickers/${place + 1}.png`

export const stickerPath = (place: number): string => publicFile(fileOf(place))

/** Where the peer's client loads it. */
export const stickerAddress = (place: number): string =>
  new URL(Config.staticUrl ? `${Config.staticUrl}/${fileOf(place)}` : stickerPath(place), location.href).href
