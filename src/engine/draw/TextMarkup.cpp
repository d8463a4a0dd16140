/*
 * Parts a text with tags into the plain text that is shown and lists of what applies to which
 * bytes of it: Pango attributes, colours, links and sprites. TextMarkup::Read mends the UTF-8
 * first and hands a rich text to a Reader, which goes through it once. An opening tag waits on a
 * stack with the present length of the plain text as its start; closing it sets its end. The
 * letter size is carried along, since shares and sprites are measured by it.
 */
#include "engine/draw/TextMarkup.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <set>

#include "engine/draw/TextSprites.h"
#include "engine/Log.h"
#include "engine/scene/StyleFile.h"

namespace {

/// Stands where a sprite takes room.
constexpr std::string_view OBJECT_SIGN = "\xef\xbf\xbc";
constexpr float MAX_SIZE = 1000;

struct Tag {
  std::string_view name;
  std::string_view value;  // of `name=value`, or of the attribute "name"
  bool isEnd = false;
};

std::string_view Trim(std::string_view text) {
  // A slash is stripped like a space, so the one that ends a self-closing tag goes: "x"/ becomes
  // "x". A text of nothing else gives an empty view.
  const size_t begin = text.find_first_not_of(" /");
  const size_t end = text.find_last_not_of(" /");
  return begin == text.npos ? std::string_view() : text.substr(begin, end - begin + 1);
}

std::string_view Unquote(std::string_view text) {
  text = Trim(text);
  return text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0]
             ? text.substr(1, text.size() - 2)
             : text;
}

/// `inside` stands between the brackets. Unlike in XML a value may stand right behind the name.
Tag ReadTag(std::string_view inside) {
  Tag tag;
  tag.isEnd = inside.starts_with('/');
  inside.remove_prefix(tag.isEnd ? 1 : 0);
  const size_t nameEnd = std::min(inside.find_first_of(" =/"), inside.size());
  tag.name = inside.substr(0, nameEnd);
  // The search starts where the name ends: color=red has its sign right there, while in sprite
  // name="x"/ the attribute's name is passed over unread and x remains.
  if (const size_t equals = inside.find('=', nameEnd); equals != inside.npos) {
    tag.value = Unquote(inside.substr(equals + 1));
  }
  return tag;
}

/// Where a tag that begins at `begin` ends; none if the sign is a plain "<", as in "a < b" or "<3".
size_t EndOfTag(std::string_view text, size_t begin) {
  const char next = begin + 1 < text.size() ? text[begin + 1] : ' ';
  // Letters beyond ASCII can be negative chars, which isalpha can't take, hence the cast. A tag
  // that lacks its closing bracket is plain text too.
  return next == '/' || std::isalpha(static_cast<unsigned char>(next)) ? text.find('>', begin) : text.npos;
}

/// "24" or a share, "150%".
float ReadSize(std::string_view text, float whole) {
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // What can't be read, and 0 or less, gives the whole. With 20 around it, "150%" gives 30; "24px"
  // gives 24, since other signs behind the number don't count.
  if (error != std::errc() || !std::isfinite(number) || number <= 0) {
    return whole;
  }
  return std::min(end != text.data() + text.size() && *end == '%' ? number / 100 * whole : number, MAX_SIZE);
}

void TellOnce(const std::string& fault) {
  static std::set<std::string> told;
  if (told.size() < 200 && told.insert(fault).second) {
    Log::Warning(fault);
  }
}

// Reads one text. The plain text only grows meanwhile, so places noted earlier stay right.
class Reader {
 public:
  Reader(TextMarkup& markup, float size) : _markup(markup), _size(size) {}

  void Read(std::string_view text) {
    while (!text.empty()) {
      const size_t begin = std::min(text.find('<'), text.size());
      _markup.plain += text.substr(0, begin);
      text.remove_prefix(begin);
      if (text.empty()) {
        break;
      }
      const size_t end = EndOfTag(text, 0);
      if (end == text.npos) {
        // Just this one byte is taken, so of two such signs in a row the second can still begin a
        // tag.
        _markup.plain += text[0];
        text.remove_prefix(1);
        continue;
      }
      const Tag tag = ReadTag(text.substr(1, end - 1));
      tag.isEnd ? Close(tag.name) : Open(tag);
      text.remove_prefix(end + 1);
    }
    // Attributes reach the list by being closed, so what was left open is closed here. The name
    // lies in the entry that Close removes, so Close may not use it after the erase.
    while (!_open.empty()) {
      Close(_open.back().name);
    }
  }

 private:
  struct OpenTag {
    std::string name;
    size_t begin;
    // Belongs to this entry until Close gives it to the list or destroys it.
    PangoAttribute* attribute = nullptr;
    /// The place of its colour or link in the markup, counted from 1.
    size_t rangeIndex = 0;
    float sizeBefore = 0;
  };

  size_t Here() const { return _markup.plain.size(); }

  void Open(const Tag& tag) {
    const std::string name(tag.name);
    if (name == "br") {
      _markup.plain += '\n';
    } else if (name == "lt") {
      _markup.plain += '<';
    } else if (name == "sprite") {
      AddSprite(tag.value);
    } else if (name == "b") {
      Push(name, pango_attr_weight_new(PANGO_WEIGHT_ULTRABOLD));
    } else if (name == "i") {
      Push(name, pango_attr_style_new(PANGO_STYLE_ITALIC));
    } else if (name == "u") {
      Push(name, pango_attr_underline_new(PANGO_UNDERLINE_SINGLE));
    } else if (name == "s") {
      Push(name, pango_attr_strikethrough_new(TRUE));
    } else if (name == "size") {
      const float before = _size;
      _size = ReadSize(tag.value, _size);
      Push(name, pango_attr_size_new_absolute(static_cast<int>(_size * PANGO_SCALE)));
      _open.back().sizeBefore = before;
    } else if (name == "line-height") {
      // With 1 as the whole, "150%" becomes the factor 1.5, while "30" stays 30 and is taken as an
      // absolute height.
      const double height = static_cast<double>(ReadSize(tag.value, 1));
      Push(name, tag.value.ends_with('%')
                     ? pango_attr_line_height_new(height)
                     : pango_attr_line_height_new_absolute(static_cast<int>(height * PANGO_SCALE)));
    } else if (name == "color") {
      // The attribute only keeps letters of different colours from being joined.
      Push(name, pango_attr_foreground_new(static_cast<guint16>(_markup.colors.size() + 1), 0, 0));
      // Without a known colour the index stays 0: the tag is on the stack for its end to find, but
      // has no range.
      if (const auto color = StyleFile::Get().FindColor(tag.value)) {
        _open.back().rangeIndex = _markup.colors.size() + 1;
        _markup.colors.push_back({{Here()}, *color});
      } else {
        TellOnce("A text asks for the colour \"" + std::string(tag.value) + "\", which can't be read");
      }
    } else if (name == "link") {
      Push(name, nullptr);
      _open.back().rangeIndex = _markup.links.size() + 1;
      _markup.links.push_back({{Here()}, std::string(tag.value)});
    } else {
      TellOnce("A text has the unknown tag <" + name + ">");
    }
  }

  void Push(const std::string& name, PangoAttribute* attribute) {
    _open.push_back({name, Here(), attribute});
  }

  void Close(std::string_view name) {
    // From the back, so the innermost of that name is closed; others opened after it stay open,
    // which lets tags overlap. An end without a beginning is ignored.
    const auto open =
        std::find_if(_open.rbegin(), _open.rend(), [name](const OpenTag& tag) { return tag.name == name; });
    if (open == _open.rend()) {
      return;
    }
    if (name == "size" && IsSprite(open->begin)) {
      // It has its room already, and no letter needs the font.
      pango_attribute_destroy(open->attribute);
    } else if (open->attribute) {
      open->attribute->start_index = static_cast<guint>(open->begin);
      open->attribute->end_index = static_cast<guint>(Here());
      // Of two that begin at the same place the later one counts: the inner one, which was closed before.
      pango_attr_list_insert_before(_markup.attributes, open->attribute);
    }
    if (open->rangeIndex > 0 && name == "color") {
      _markup.colors[open->rangeIndex - 1].end = Here();
    } else if (open->rangeIndex > 0) {
      _markup.links[open->rangeIndex - 1].end = Here();
    }
    if (open->sizeBefore > 0) {
      _size = open->sizeBefore;
    }
    // The base of a reverse iterator lies one entry further on, so the base of the next one is the
    // entry itself.
    _open.erase(std::next(open).base());
  }

  /// Whether all since then is one sprite.
  bool IsSprite(size_t begin) const {
    return Here() == begin + OBJECT_SIGN.size() && !_markup.sprites.empty() &&
           _markup.sprites.back().place == begin;
  }

  void AddSprite(std::string_view name) {
    const Ref<Sprite> sprite = TextSprites::Get().Find(name);
    if (!sprite) {
      return;
    }
    // As high as the letters with their descenders.
    const float height = _size * 1.2f;
    // With a size of 20 the height is 24, and a picture of 64 x 32 gets a width of 48. The lower
    // bound of 1 prevents a division by zero.
    const float width = height * sprite->Size().x / std::max(sprite->Size().y, 1.0f);
    // Up is negative: at a size of 20 the room begins 19 above the baseline and ends 5 below it.
    const PangoRectangle room{0, static_cast<int>(-0.95f * _size * PANGO_SCALE),
                              static_cast<int>(width * PANGO_SCALE), static_cast<int>(height * PANGO_SCALE)};
    PangoAttribute* attribute = pango_attr_shape_new(&room, &room);
    attribute->start_index = static_cast<guint>(Here());
    attribute->end_index = static_cast<guint>(Here() + OBJECT_SIGN.size());
    pango_attr_list_insert(_markup.attributes, attribute);
    _markup.sprites.push_back({Here(), sprite, height});
    _markup.plain += OBJECT_SIGN;
  }

  TextMarkup& _markup;
  float _size;
  std::vector<OpenTag> _open;
};

/// Every broken byte becomes a replacement sign: texts come from other players.
void Repair(std::string& text) {
  if (!g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr)) {
    char* valid = g_utf8_make_valid(text.data(), static_cast<gssize>(text.size()));
    text = valid;
    g_free(valid);
  }
}

}  // namespace

// Meant for an empty markup, as the rich way adds to what is there. The mended copy outlives the
// Reader, whose views point into it.
void TextMarkup::Read(std::string_view text, bool isRich, float size) {
  std::string valid(text);
  Repair(valid);
  if (isRich && valid.find('<') != valid.npos) {
    Reader(*this, size).Read(valid);
  } else {
    plain = std::move(valid);
  }
}
