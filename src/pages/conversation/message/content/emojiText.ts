/**
 * Splits the table into a map once, when the module loads, and uses it to replace the codes in a
 * text. parse finds the codes by a regular expression and asks getEmojiObjectByCode about each;
 * one that is unknown is put back unchanged.
 */
interface Emoji {
  char: string
  keywords: string[]
}

/** The emoji, its name, further keywords. No name is a number: "1:100:200" is a mixing ratio. */
const TABLE = `😄 smile happy joy|😀 grinning|😁 grin|😃 smiley|😆 laughing satisfied|😂 joy tears|🤣 rofl|😅 sweat_smile|😊 blush
🙂 slightly_smiling_face|😉 wink|😍 heart_eyes love|😘 kissing_heart kiss|😋 yum|😜 stuck_out_tongue_winking_eye
🤔 thinking|😏 smirk|😎 sunglasses cool|😌 relieved|😴 sleeping sleep|😮 open_mouth wow|😲 astonished|😳 flushed
😕 confused|😟 worried|😞 disappointed|😓 sweat|😢 cry sad|😭 sob|😱 scream|😤 triumph|😠 angry|😡 rage mad
🤯 exploding_head|🥵 hot_face hot|🥶 cold_face cold|🤒 face_with_thermometer sick|😷 mask|🤝 handshake deal
🙏 pray thanks please|👍 thumbsup like yes|👎 thumbsdown dislike|👌 ok_hand ok|✌️ v victory|💪 muscle strong
👏 clap applause|🙌 raised_hands|👋 wave hello bye|✋ hand raised_hand|👉 point_right|👇 point_down|☝️ point_up
👀 eyes|❤️ heart|💔 broken_heart|🌹 rose|🎉 tada party|🎁 gift|🎂 birthday|🔥 fire|⭐ star|🚀 rocket
✅ white_check_mark check done|❌ x no|❓ question|❗ exclamation|👷 construction_worker worker
🏗️ building_construction crane|🏢 office|🏭 factory|🚧 construction|🧱 brick|🔨 hammer|🔧 wrench|🪛 screwdriver
🔩 nut_and_bolt|🪚 carpentry_saw saw|📐 triangular_ruler|📏 straight_ruler ruler|🦺 safety_vest
⛑️ rescue_worker_helmet helmet|🚜 tractor|🚚 truck|🚛 articulated_lorry|⛽ fuelpump|🔌 electric_plug|💡 bulb idea
🧯 fire_extinguisher|⚠️ warning|🚨 rotating_light alarm|📋 clipboard|📝 memo|📅 date calendar|📌 pushpin
📎 paperclip|📷 camera|📞 telephone_receiver phone|💰 moneybag money|📈 chart_with_upwards_trend|📦 package|🔑 key
☀️ sunny sun|🌧️ cloud_with_rain rain|⛈️ cloud_with_lightning_and_rain storm|❄️ snowflake snow|🌬️ wind_face wind
☕ coffee|🍚 rice|🍺 beer`

/**
 * A map has no inherited entries, so ":constructor:" finds nothing and stays text.
 */
const emojis = new Map(
  TABLE.split(/[|\n]/).map((entry): [string, Emoji] => {
    // "😄 smile happy joy" gives the char 😄, the name smile and the keywords happy and joy.
    const [char = '', name = '', ...keywords] = entry.split(' ')
    return [name, { char, keywords }]
  }),
)

/**
 * Takes a name with or without its colons. "joy" is the name of 😂 and also a keyword of 😄, and the
 * name wins because keywords are searched only when no name fits. Among entries that share a
 * keyword, the first in the table is taken.
 */
export function getEmojiObjectByCode(code: string): Emoji | undefined {
  const name = code.replaceAll(':', '')
  return emojis.get(name) ?? [...emojis.values()].find(({ keywords }) => keywords.includes(name))
}

/** Turns codes such as ":smile:" into their emoji, which the phone's own font draws. */
export const parse = (text: string): string =>
  text.replaceAll(/:\w+:/g, (code) => getEmojiObjectByCode(code)?.char ?? code)
