# Makes editor/styles/icons.woff2, which draws the signs in the interface's texts as icons of Lucide.
# Run it in the repository's folder: apt install python3-fonttools python3-brotli, python3 scripts/icon-font.py
import json

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

SIGNS = """
⚠ triangle-alert  ✖ x  ✕ x  ✗ x  ❌ x  ✔ check  ✅ check  ✓ check  ➕ plus  ＋ plus  ℹ info  ❓ circle-question-mark
⬅ arrow-left  ➡ arrow-right  ⬆ arrow-up  ⬇ arrow-down  ↔ move-horizontal  ↕ move-vertical  ↗ arrow-up-right
↘ arrow-down-right  ↙ arrow-down-left  ↖ arrow-up-left  ⇆ arrow-left-right  ⇄ arrow-left-right  ⇅ arrow-down-up
⇤ arrow-left-to-line  ⟝ arrow-right-to-line  ⟞ arrow-left-to-line  ⤒ arrow-up-to-line  ⏫ arrow-up-to-line
⏬ arrow-down-to-line  ⤵ corner-right-down  ⤴ corner-right-up  ↩ undo-2  ↪ redo-2  ↻ rotate-cw  ↺ rotate-ccw
🔄 refresh-cw  🔃 refresh-cw  🔁 repeat  🔀 shuffle
▶ play  ⏵ play  ⏸ pause  ⏺ circle-dot  🔴 circle-dot  ⏪ rewind  ⏩ fast-forward  ⏮ skip-back  ⏭ skip-forward

📁 folder  📂 folder-open  🗂 folders  📄 file  📑 files  🆕 file-plus  💾 save  📤 upload  📥 download  📦 package
📋 clipboard  ⧉ copy  ⎘ copy-plus  ⧈ square-square  🗑 trash-2  🚮 trash-2  ✂ scissors  ✏ pencil  ✍ pencil-line
🔍 search  🔭 telescope  🔬 microscope  👁 eye  📌 pin  📍 map-pin  🏷 tag  🔗 link  🔒 lock  🔓 lock-open  🧲 magnet
🧴 fold-horizontal  🧹 brush-cleaning  🧽 broom-sparkles  🛠 wrench  🔧 wrench  ⚙ settings  🧩 puzzle  🎲 dices
☰ menu  ⌗ hash  📏 ruler  📜 scroll-text  ⌨ keyboard  🖱 mouse  🖥 monitor  📶 signal  🌐 globe  🌍 earth  🔔 bell
⏳ hourglass  🕐 clock  ⏱ timer  📈 chart-line  📉 trending-down  📊 chart-column
🥧 chart-pie  🍩 donut  🔢 hash  ▬ rectangle-horizontal  ▮ rectangle-vertical  ◠ rainbow  ▦ rectangle-ellipsis
🔋 battery-medium  ⚫ ellipsis  🪜 chart-no-axes-column-increasing  ✳ loader

🎬 clapperboard  🎞 film  🎥 video  📹 video  📷 camera  📸 camera  🖼 image  📽 projector  📺 tv  📼 cassette-tape
📀 disc-3  💿 disc  🎵 music  🔊 volume-2  🔇 volume-x  🎙 mic  🎤 mic-vocal  🎧 headphones  🎻 audio-waveform
🎛 sliders-horizontal  🎚 sliders-vertical  🎨 palette  🖌 brush  🖋 pen-tool  🅰 a-large-small  ◐ contrast  🌗 contrast
✨ sparkles  🪄 wand-sparkles  💡 lightbulb  ⚡ zap  🔥 flame  🕯 flame  ⭐ star  🎯 crosshair  ⛶ maximize  🗜 shrink
🔙 zoom-out  ▭ rectangle-horizontal  ⬜ square  🔲 square  🔳 square-dashed  ⭕ circle  🔶 diamond  🔷 diamond
🔺 triangle  🧊 box  〰 waves  🌊 waves  🌀 loader-pinwheel  💫 orbit  📳 vibrate  🪞 mirror-round  🫧 bubbles

🌙 moon  🌑 moon  🌚 moon  ☀ sun  🔆 sun  🌝 sun  🌅 sunrise  🌇 sunset  🌆 building-2  🌃 building-2  🏙 building-2
🌈 rainbow  ❄ snowflake  🌫 cloud-fog  🌧 cloud-rain  🌩 cloud-lightning  ⛈ cloud-lightning  💭 cloud  💨 wind  🌬 wind
🎐 wind  🎏 wind  🌪 tornado  💧 droplet  🩸 droplet  🌌 galaxy  🎆 sparkles  🌄 mountain  🌲 tree-pine  🌿 leaf
🍃 leaf  🌸 flower  🌾 wheat  🐢 turtle  🐇 rabbit  🪲 bug  🦅 bird  🕊 bird
🧍 person-standing  👤 user  👥 users  🕵 hat-glasses  😀 smile  😂 laugh  💬 message-circle  👍 thumbs-up  ✋ hand
🖐 hand  👆 pointer  👊 hand-fist  💪 biceps-flexed  🤝 handshake  ❤ heart  💗 heart  💜 heart  💓 heart-pulse
🫀 heart-pulse  🩺 stethoscope  🎁 gift  🎀 ribbon  🎈 balloon  🎉 party-popper  🏆 trophy  🏁 flag  🎭 drama  🎪 tent
🕶 glasses  🪙 coins  💰 banknote  🛡 shield  🗡 sword  🔪 slice  🔫 laser  💥 bomb  🚧 construction  ♻ recycle
🏀 basketball  ⚾ baseball  🎳 bowling  🥊 boxing-glove  🎮 gamepad-2  🃏 playing-card  📖 book-open  📟 radio-receiver
🚪 door-open  🏛 landmark  ⛪ church  🚀 rocket  ✈ plane  🛩 plane  🛫 plane-takeoff  🛬 plane-landing  🛥 ship
🏎 car  🏍 motorbike  🛵 moped  🛟 life-buoy  🛞 disc-3
🔤 case-sensitive  🔡 case-lower  🌒 eclipse  📝 square-pen  🅃 type
📣 megaphone  🏅 medal  🗺 map  🕰 clock  💠 gem  ◯ circle  🚥 gauge  🧱 brick-wall
"""

# In thousandths of the font size: an icon's side, the empty border cut from its left, its way below the line.
SIDE = 1250
BORDER = 75
DROP = 262
ASCENT, DESCENT = 969, -242

FOLDER = "node_modules/lucide-static/font/"
with open(FOLDER + "codepoints.json") as table:
    places = json.load(table)
lucide = TTFont(FOLDER + "lucide.ttf")
outlines, names = lucide.getGlyphSet(), lucide.getBestCmap()

words = SIGNS.split()
signs = {ord(sign): icon for sign, icon in zip(words[::2], words[1::2], strict=True)}


def glyph(icon):
    pen = TTGlyphPen(None)
    scale = SIDE / lucide["head"].unitsPerEm
    outlines[names[places[icon]]].draw(TransformPen(pen, (scale, 0, 0, scale, -BORDER, -DROP)))
    return pen.glyph()


glyphs = {".notdef": TTGlyphPen(None).glyph()} | {icon: glyph(icon) for icon in sorted(set(signs.values()))}
font = FontBuilder(lucide["head"].unitsPerEm)
font.setupGlyphOrder(list(glyphs))
# Also where U+FE0F behind a sign asks for its colours.
font.setupCharacterMap(signs, uvs=[(sign, 0xFE0F, None) for sign in signs])
font.setupGlyf(glyphs)
font.setupHorizontalMetrics({name: (SIDE - BORDER, getattr(shape, "xMin", 0)) for name, shape in glyphs.items()})
font.setupHorizontalHeader(ascent=ASCENT, descent=DESCENT)
font.setupNameTable({"familyName": "Icons", "styleName": "Regular"})
font.setupOS2(sTypoAscender=ASCENT, sTypoDescender=DESCENT, usWinAscent=ASCENT, usWinDescent=-DESCENT)
font.setupPost(keepGlyphNames=False)
font.font.flavor = "woff2"
font.save("editor/styles/icons.woff2")
