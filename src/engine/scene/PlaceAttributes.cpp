/*
 * Sets the layout, look and position of an object from attribute texts. Set looks the name up in
 * one of two tables, for objects on a canvas or in the world, and calls the setter found there
 * with the text. The setters write to the object's BoxStyle, its RectTransform or its local
 * transform, and a false from one becomes the table's wording of what is wanted.
 */
#include "engine/scene/PlaceAttributes.h"

#include <array>
#include <unordered_map>

#include "engine/draw/Looks.h"
#include "engine/scene/FromText.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"

namespace {

using detail::FromText;
using Setter = bool (*)(SceneObject& object, std::string_view value);
struct Attribute {
  Setter set;
  std::string wanted;
};
using Table = std::unordered_map<std::string_view, Attribute>;

template <class T>
bool Read(std::string_view text, T& value) {
  // A text that can't be read leaves the value as it was.
  auto read = FromText<T>::Read(text);
  if (read) {
    value = *read;
  }
  return read.has_value();
}

// Makes a table entry from a BoxStyle member alone: the member's type picks both the reader and
// the wording for a refusal.
template <auto Member>
Attribute Style() {
  using T = std::remove_cvref_t<decltype(BoxStyle().*Member)>;
  return {
      [](SceneObject& object, std::string_view text) { return Read(text, object.GetRect().Style().*Member); },
      detail::Wanted<T>()};
}

/// As style sheets have it: all; top and bottom, sides; top, sides, bottom; top, right, bottom, left.
bool SetPadding(SceneObject& object, std::string_view text) {
  std::array<float, 4> sides{};
  size_t count = 0;
  while (!text.empty()) {
    const size_t end = std::min(text.find(' '), text.size());
    // The count is checked first, so a fifth number is refused before it could be written past the
    // array.
    if (count == sides.size() || !Read(text.substr(0, end), sides[count++])) {
      return false;
    }
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  if (count == 0) {
    return false;
  }
  // Nothing is written until all numbers are read. Sides not given copy others: "4 8" sets top and
  // bottom to 4, right and left to 8; with "1 2 3" the left takes the 2 of the right.
  BoxStyle& style = object.GetRect().Style();
  style.paddingTop = sides[0];
  style.paddingRight = sides[count > 1 ? 1 : 0];
  style.paddingBottom = sides[count > 2 ? 2 : 0];
  style.paddingLeft = sides[count > 3 ? 3 : count > 1 ? 1 : 0];
  return true;
}

/// "top right", "center", "bottom wide": where it hangs on its parent, and by which point of its own.
bool SetPlace(SceneObject& object, std::string_view text) {
  // Anchors run from 0 to 1, with y 1 at the top, and start at the centre. Later words change what
  // earlier ones set: "bottom wide" goes to min (0.5, 0) and then to min (0, 0), max (1, 0), with
  // the pivot at (0.5, 0); "wide left" ends with both x at 0.
  Vector2 min{0.5f, 0.5f};
  Vector2 max = min;
  while (!text.empty()) {
    const size_t end = std::min(text.find(' '), text.size());
    const std::string_view word = text.substr(0, end);
    if (word == "left" || word == "right") {
      min.x = max.x = word == "right";
    } else if (word == "top" || word == "bottom") {
      min.y = max.y = word == "top";
    } else if (word == "wide" || word == "tall" || word == "fill") {
      min = {word == "tall" ? min.x : 0, word == "wide" ? min.y : 0};
      max = {word == "tall" ? max.x : 1, word == "wide" ? max.y : 1};
    } else if (word != "center") {
      return false;
    }
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  RectTransform& rect = object.GetRect();
  // Taken before and put back after, so that an x or y set earlier holds whatever the anchors and
  // the pivot do to it.
  const Vector2 offset = rect.AnchoredPosition();
  rect.SetAnchors(min, max);
  rect.SetPivot((min + max) / 2);
  rect.SetAnchoredPosition(offset);
  return true;
}

template <float Vector2::*Part>
bool SetOffset(SceneObject& object, std::string_view text) {
  // Starts from the present position, so x and y can be set in either order.
  Vector2 position = object.GetRect().AnchoredPosition();
  if (!Read(text, position.*Part)) {
    return false;
  }
  // Templates count downward from the top, as people read.
  if (Part == &Vector2::y) {
    position.y = -position.y;
  }
  object.GetRect().SetAnchoredPosition(position);
  return true;
}

// Unlike the offset on a canvas, y isn't negated here.
template <float Vector3::*Part>
bool SetCoordinate(SceneObject& object, std::string_view text) {
  Vector3 position = object.LocalPosition();
  const bool isRead = Read(text, position.*Part);
  object.SetLocalPosition(position);
  return isRead;
}

bool SetLook(SceneObject& object, std::string_view text) {
  object.GetRect().Style().look = std::string(text);
  // "none" is accepted without being looked up.
  return text == "none" || Looks::Get().Find(text);
}

bool SetSize(SceneObject& object, std::string_view text) {
  Vector2 size;
  const bool isRead = Read(text, size);
  if (isRead) {
    object.GetRect().Style().width = size.x;
    object.GetRect().Style().height = size.y;
  }
  return isRead;
}

bool SetRotation(SceneObject& object, std::string_view text) {
  float degrees = 0;
  const bool isRead = Read(text, degrees);
  object.SetLocalRotation(degrees);
  return isRead;
}

bool SetScale(SceneObject& object, std::string_view text) {
  Vector2 scale;
  const bool isRead = Read(text, scale);
  // One number scales both axes: "2" gives (2, 2, 1).
  object.SetLocalScale({scale.x, scale.y, 1});
  return isRead;
}

// The tables copy these texts when first used, so the first Set must come after this file's
// constants are constructed.
const std::string NUMBER = detail::Wanted<float>();
const std::string PAIR = detail::Wanted<Vector2>();

const Table& AttributesOnCanvas() {
  static const Table table{
      {"layout", Style<&BoxStyle::layout>()},
      {"width", Style<&BoxStyle::width>()},
      {"height", Style<&BoxStyle::height>()},
      {"size", {SetSize, PAIR}},
      {"minWidth", Style<&BoxStyle::minWidth>()},
      {"minHeight", Style<&BoxStyle::minHeight>()},
      {"grow", Style<&BoxStyle::grow>()},
      {"padding", {SetPadding, "one to four numbers (top right bottom left)"}},
      {"spacing", Style<&BoxStyle::spacing>()},
      {"columns", Style<&BoxStyle::columns>()},
      {"rows", Style<&BoxStyle::rows>()},
      {"align", Style<&BoxStyle::align>()},
      {"justify", Style<&BoxStyle::justify>()},
      {"self", Style<&BoxStyle::self>()},
      {"floating", Style<&BoxStyle::isFloating>()},
      {"raised", Style<&BoxStyle::isRaised>()},
      {"clips", Style<&BoxStyle::clips>()},
      {"softness", Style<&BoxStyle::softness>()},
      {"look", {SetLook, "a look of the style file, or none,"}},
      {"alpha", Style<&BoxStyle::alpha>()},
      {"at", {SetPlace, "center, fill, or words out of top, bottom, left, right, wide and tall"}},
      {"x", {SetOffset<&Vector2::x>, NUMBER}},
      {"y", {SetOffset<&Vector2::y>, NUMBER}},
      {"rotation", {SetRotation, NUMBER}},
      {"scale", {SetScale, PAIR}},
  };
  return table;
}

const Table& AttributesInWorld() {
  static const Table table{
      {"x", {SetCoordinate<&Vector3::x>, NUMBER}},
      {"y", {SetCoordinate<&Vector3::y>, NUMBER}},
      {"z", {SetCoordinate<&Vector3::z>, NUMBER}},
      {"rotation", {SetRotation, NUMBER}},
      {"scale", {SetScale, PAIR}},
  };
  return table;
}

}  // namespace

std::optional<std::string> PlaceAttributes::Set(SceneObject& object, std::string_view name,
                                                std::string_view value, bool isOnCanvas) {
  const Table& table = isOnCanvas ? AttributesOnCanvas() : AttributesInWorld();
  auto found = table.find(name);
  if (found == table.end()) {
    // Empty stands for an unknown name, so no entry's `wanted` may be empty, or a refused value
    // would pass for one.
    return std::string();
  }
  return found->second.set(object, value) ? std::nullopt : std::optional(found->second.wanted);
}
