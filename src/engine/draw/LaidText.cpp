/*
 * Turns a text and its style into a Pango layout, or hands back one made earlier. Finished texts
 * wait in a list, found through an index by their text. `Of` takes a match out of both, so its
 * caller alone owns it until `Keep` puts it back. Both are shared without a lock, so calls must
 * not overlap.
 */
#include "engine/draw/LaidText.h"

#include <algorithm>
#include <list>
#include <unordered_map>

#include "engine/draw/Fonts.h"

namespace {

constexpr size_t MOST = 1000;

using Recent = std::list<std::unique_ptr<LaidText>>;
/// The latest first.
Recent recent;
/// Several may have the same text.
std::unordered_multimap<std::string_view, Recent::iterator> byText;

// The index entry goes first: its key is a view into the text that dies with the list entry.
// Comparing places picks the right one among equal texts.
void Forget(Recent::iterator place) {
  const auto [first, last] = byText.equal_range((*place)->text);
  for (auto at = first; at != last; ++at) {
    if (at->second == place) {
      byText.erase(at);
      break;
    }
  }
  recent.erase(place);
}

PangoAlignment AlignmentOf(TextAlign align) {
  return align == TextAlign::LEFT    ? PANGO_ALIGN_LEFT
         : align == TextAlign::RIGHT ? PANGO_ALIGN_RIGHT
                                     : PANGO_ALIGN_CENTER;
}

}  // namespace

const Vector2* LaidText::SizeAt(float width) const {
  // The count may exceed the four slots, so it is capped. Widths must match exactly.
  for (size_t i = 0; i < std::min(measureCount, measures.size()); ++i) {
    if (measures[i].width == width) {
      return &measures[i].size;
    }
  }
  return nullptr;
}

std::unique_ptr<LaidText> LaidText::Of(const std::string& text, const TextStyle& style) {
  const PangoFontDescription* font = Fonts::Find(style.font);
  const auto [first, last] = byText.equal_range(text);
  for (auto at = first; at != last; ++at) {
    std::unique_ptr<LaidText>& one = *at->second;
    if (one->font == font && one->size == style.size && one->lineHeight == style.lineHeight &&
        one->align == style.align && one->isRich == style.isRich) {
      // Moved out before erasing, so the text behind the index key outlives its entry.
      std::unique_ptr<LaidText> found = std::move(one);
      recent.erase(at->second);
      byText.erase(at);
      return found;
    }
  }

  auto made = std::make_unique<LaidText>();
  made->text = text;
  made->font = font;
  made->size = style.size;
  made->lineHeight = style.lineHeight;
  made->align = style.align;
  made->isRich = style.isRich;
  made->markup.Read(text, style.isRich, style.size);
  made->layout = pango_layout_new(Fonts::Context());
  PangoFontDescription* sized = pango_font_description_copy_static(font);
  // Pango counts in 1024ths: size 20 becomes 20480.
  pango_font_description_set_absolute_size(sized, static_cast<double>(style.size) * PANGO_SCALE);
  pango_layout_set_font_description(made->layout, sized);
  // The layout has its own copy by now.
  pango_font_description_free(sized);
  pango_layout_set_text(made->layout, made->markup.plain.data(), static_cast<int>(made->markup.plain.size()));
  pango_layout_set_attributes(made->layout, made->markup.attributes);
  pango_layout_set_wrap(made->layout, PANGO_WRAP_WORD_CHAR);
  pango_layout_set_alignment(made->layout, AlignmentOf(style.align));
  if (style.lineHeight != 1) {
    pango_layout_set_line_spacing(made->layout, style.lineHeight);
  }
  return made;
}

void LaidText::Keep(std::unique_ptr<LaidText> text) {
  // Sprites may be replaced meanwhile.
  if (!text || !text->markup.sprites.empty()) {
    return;
  }
  recent.push_front(std::move(text));
  byText.emplace(recent.front()->text, recent.begin());
  // One comes in at a time, so dropping the oldest is enough to stay at 1000.
  if (recent.size() > MOST) {
    Forget(std::prev(recent.end()));
  }
}
