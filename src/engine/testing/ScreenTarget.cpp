/*
 * Finds objects of the running scene by the words of a line, and points where a press would reach
 * them. Split cuts the line into words, Take makes a target of the front ones, and Find searches
 * the scene anew at each call, so a target can be kept while the scene changes. FindSpot then
 * tries points on what was found until TouchAt sees no obstacle. What counts as visible is decided
 * by SeenPart, in screen units with y growing upward. The static searches at the end list what can
 * be pressed and pick keys or words out of visible texts.
 */
#include "engine/testing/ScreenTarget.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstdio>
#include <functional>
#include <set>
#include <stdexcept>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/AuthoredField.h"
#include "engine/scene/World.h"
#include "engine/text/Pattern.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Control.h"
#include "engine/ui/Handlers.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"

namespace {

/// What is paler than this nobody sees.
constexpr float FAINT = 0.05f;

// Rectangles that don't meet give a negative width or height, and SeenPart relies on that to drop
// them.
Rect Shared(const Rect& a, const Rect& b) {
  return Rect::Between({std::max(a.x, b.x), std::max(a.y, b.y)},
                       {std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())});
}

Rect Screen() {
  const ScreenSize size = Device::Get().Screen();
  return {0, 0, static_cast<float>(size.width), static_cast<float>(size.height)};
}

/// The rectangle around a rectangle of the world, as a camera sees it.
std::optional<Rect> ToScreen(const Rect& rect, const Ref<Camera>& camera, float z) {
  const auto view = camera ? camera->ViewOf(z) : std::nullopt;
  if (!view) {
    return std::nullopt;
  }
  const Vector2 a = (*view)(rect.Min());
  const Vector2 b = (*view)(rect.Max());
  return Rect::Between({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)});
}

// Cuts the object's rectangle down by each parent that clips, and multiplies the alphas on the way
// up. Two parents at 0.2 make 0.04, which is below FAINT, so the object counts as unseen though
// neither parent alone would hide it.
std::optional<Rect> PlaceOnCanvas(SceneObject& object) {
  const Ref<Canvas> canvas = Canvas::Of(object);
  if (!canvas) {
    return std::nullopt;
  }
  const auto toScreen = [&](const Rect& rect) -> std::optional<Rect> {
    return canvas->Mode() == CanvasMode::OVERLAY
               ? rect
               : ToScreen(rect, canvas->GetCamera(), canvas->GetObject().Position().z);
  };
  auto place = toScreen(object.GetRect().WorldRect());
  float alpha = 1;
  for (SceneObject* at = &object; place && at && at->HasRect(); at = at->Parent()) {
    const RectTransform& rect = at->GetRect();
    alpha *= rect.Style().alpha * rect.Effect().alpha;
    // The object's own clipping only concerns what is below it, so it is passed over here, while
    // its own alpha counts above.
    if (at != &object && rect.Style().clips) {
      const auto window = toScreen(rect.WorldRect());
      place = window ? std::optional(Shared(*place, *window)) : std::nullopt;
    }
  }
  return alpha < FAINT ? std::nullopt : place;
}

// Without a collider or a renderer to measure, the place is the bare position with no size, which
// SeenPart still accepts.
std::optional<Rect> PlaceInWorld(const SceneObject& object) {
  const Vector3 position = object.Position();
  Rect place{position.x, position.y, 0, 0};
  if (const auto collider = object.GetBelow<Collider>()) {
    place = collider->Bounds();
  } else if (const auto renderer = object.GetBelow<Renderer>(); renderer && !object.GetAbove<Collider>()) {
    // What lies on something that takes its presses, as a stone on its field, is meant where it lies.
    place = renderer->WorldBounds();
  }
  return ToScreen(place, Camera::Main(), position.z);
}

/// What of an object's rectangle is on the screen and not cut off; none if that is nothing.
std::optional<Rect> SeenPart(SceneObject& object) {
  const auto place = object.HasRect() ? PlaceOnCanvas(object) : PlaceInWorld(object);
  if (!place) {
    return std::nullopt;
  }
  const Rect seen = Shared(*place, Screen());
  // Only a negative size means that nothing is left. A size of 0 has to pass, or objects that are
  // a mere point in the world could never be found.
  return seen.width < 0 || seen.height < 0 ? std::nullopt : std::optional(seen);
}

/// On one line and with plain spaces, as one would type it.
std::string Plain(std::string text) {
  for (const std::string_view space : {"\u00a0", "\u202f", "\n"}) {
    for (size_t at = 0; (at = text.find(space, at)) != text.npos; ++at) {
      text.replace(at, space.size(), " ");
    }
  }
  return text;
}

std::string TextOf(const SceneObject& object) {
  if (const auto text = object.Get<Text>()) {
    return Plain(text->Layout().PlainText());
  }
  const auto text = object.Get<WorldText>();
  return text ? Plain(text->Layout().PlainText()) : "";
}

// "Welcome..." fits a text that begins so, "...device" one that ends so, and "...new..." one that
// has it anywhere. An empty text fits nothing, not even an empty wish.
bool IsMeant(std::string_view wanted, std::string_view text) {
  constexpr std::string_view REST = "...";
  if (text.empty() || text == wanted) {
    return !text.empty();
  }
  // Dots with nothing else are no abbreviation: "..." is compared as it stands, since the length
  // has to exceed that of REST.
  const bool isEnd = wanted.size() > REST.size() && wanted.starts_with(REST);
  wanted.remove_prefix(isEnd ? REST.size() : 0);
  const bool isBeginning = wanted.size() > REST.size() && wanted.ends_with(REST);
  wanted.remove_suffix(isBeginning ? REST.size() : 0);
  return isEnd && isBeginning
             ? text.find(wanted) != text.npos
             : (isEnd && text.ends_with(wanted)) || (isBeginning && text.starts_with(wanted));
}

// Visits parents before their children and children in order, which is the order of the scene that
// the results have. An inactive object hides all that is below it, whatever those objects say of
// themselves.
template <class F>
void ForActive(SceneObject& object, F visit) {
  if (!object.IsActive()) {
    return;
  }
  visit(object);
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    ForActive(object.Child(i), visit);
  }
}

bool IsNamed(const SceneObject& object, std::string_view name) {
  if (object.Name() == name) {
    return true;
  }
  return std::ranges::any_of(object.Components(), [&](const Component* component) {
    const std::string_view full = component->Class().name;
    // "ui::Button" is known as "Button". Without a colon rfind gives npos, and adding 1 wraps to
    // 0, so the whole name is compared.
    return full.substr(full.rfind(':') + 1) == name;
  });
}

/// The objects that a template has bound to fields of this name.
std::set<const SceneObject*> BoundTo(std::string_view name) {
  std::set<const SceneObject*> bound;
  // Only components of active objects are asked, but the objects in their fields may themselves be
  // inactive or unseen; FindAll sorts those out.
  ForActive(World::Get().Root(), [&](const SceneObject& object) {
    for (const Component* component : object.Components()) {
      for (const auto* field = component->AuthoredFields(); field; field = field->Next()) {
        if (field->Kind() == detail::FieldKind::OBJECT && field->IsNamed(name)) {
          for (const auto& each : field->Objects()) {
            bound.insert(each.Get());
          }
        }
      }
    }
  });
  return bound;
}

// An object counts as above itself. If either pointer is null the answer is no, which TouchAt
// needs when there is no handler.
bool IsAbove(const SceneObject* upper, const SceneObject* lower) {
  while (lower && lower != upper) {
    lower = lower->Parent();
  }
  return lower && upper;
}

/// How many objects two have above them in common.
int Kinship(const SceneObject* a, const SceneObject* b) {
  // Climbs from `a` to the first object that also has `b` below it, then counts from there to the
  // root. Two in the same row under root/list/row share 3, two in different rows of that list only
  // 2, so a higher number means nearer.
  while (a && !IsAbove(a, b)) {
    a = a->Parent();
  }
  int depth = 0;
  for (; a; a = a->Parent()) {
    ++depth;
  }
  return depth;
}

/// What a press on the object goes to, or a drag if nothing takes the press.
Ref<SceneObject> HandlerOf(SceneObject* object, bool isDragged = false) {
  // A drag also goes to whatever takes presses, if there is such a thing; the drag handler is only
  // the second choice.
  const auto handler = NearestWith<IPointerDownHandler, IPointerClickHandler>(object);
  return handler || !isDragged ? handler : NearestWith<IDragHandler>(object);
}

/// What in the world takes the presses on an object: its own shape or those of its parts, else the shape of
/// what it belongs to.
const SceneObject* ShapeOf(const SceneObject& object) {
  if (object.GetBelow<Collider>()) {
    return &object;
  }
  const auto shape = object.GetAbove<Collider>();
  return shape ? &shape->GetObject() : nullptr;
}

/// What a press at a point would do for an object.
struct Touch {
  /// Why it wouldn't be one on the object; nothing if it is.
  std::string obstacle;
  /// It goes to something that stands on the object.
  bool isPart = false;
};

// On a canvas the handlers decide, so a press on a button's label is one on the button. In the
// world the object that was hit has to be the shape itself. If what is reached lies below the
// object instead, it is only a part.
Touch TouchAt(Vector2 point, SceneObject& object, bool isDragged = false) {
  const Ref<SceneObject> hit = Canvases::Get().Hit(point);
  if (!hit) {
    return {"nothing takes a press there"};
  }
  const Ref<SceneObject> handler = HandlerOf(hit.Get(), isDragged);
  const bool isItself =
      object.HasRect() ? handler && HandlerOf(&object, isDragged) == handler : hit.Get() == ShapeOf(object);
  const bool isPart = !isItself && IsAbove(&object, object.HasRect() ? handler.Get() : hit.Get());
  if (!isItself && !isPart) {
    // If a parent of the object was hit, nothing covers the object; it just lets the press
    // through. Otherwise something else is in the way.
    return {hit->HasRect() && IsAbove(hit.Get(), &object) ? "it takes no press"
                                                          : "\"" + hit->Name() + "\" is in front of it"};
  }
  const auto control = handler ? handler->Get<Control>() : Ref<Control>();
  if (control && !control->IsUsable()) {
    return {"it is switched off", isPart};
  }
  // A press on the place of the one before is an obstacle too, so FindSpot moves on to another
  // place. Drags are exempt from this.
  return {!isDragged && Input::Get().IsSecondPress(point) ? "the press before has just been there" : "",
          isPart};
}

/// Where to try a press, as shares of what is seen: the middle first; where that is covered, a hole or a part
/// with a mind of its own, other places.
constexpr std::array<Vector2, 9> PLACES{Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f},
                                        {0.5f, 0.2f},        {0.5f, 0.8f}, {0.2f, 0.2f},
                                        {0.8f, 0.2f},        {0.2f, 0.8f}, {0.8f, 0.8f}};

/// As one reads: line by line.
void SortByPlace(std::vector<Ref<SceneObject>>& objects) {
  const auto middle = [](const Ref<SceneObject>& object) {
    return SeenPart(*object).value_or(Rect()).Center();
  };
  // y grows upward, so the greatest comes first. Both sorts are stable, and objects at the same
  // place stay in the order of the scene.
  std::ranges::stable_sort(objects, std::greater(), [&](const auto& object) { return middle(object).y; });
  for (auto line = objects.begin(); line != objects.end();) {
    const float bottom = SeenPart(**line).value_or(Rect()).y;
    // A line takes in all whose middle lies above the bottom of its first object. If that one
    // reaches from y 100 to 140, a middle at 110 is in the same line and one at 90 begins the
    // next.
    const auto end =
        std::find_if(line + 1, objects.end(), [&](const auto& object) { return middle(object).y <= bottom; });
    std::ranges::stable_sort(line, end, {}, [&](const auto& object) { return middle(object).x; });
    line = end;
  }
}

/// Takes the number off "name#2"; 0 if there is none.
size_t TakePlace(std::string& name) {
  const size_t mark = name.rfind('#');
  size_t number = 0;
  if (mark != name.npos) {
    const char* end = name.data() + name.size();
    const auto result = std::from_chars(name.data() + mark + 1, end, number);
    // All that follows the mark has to be a number from 1: "Buy#2" gives 2 and leaves "Buy", while
    // "Buy#0", "Buy#" and "Buy#2x" throw.
    if (result.ec != std::errc() || result.ptr != end || number == 0) {
      throw std::invalid_argument("\"" + name.substr(mark) + "\" is no place among several: the first is #1");
    }
    name.erase(mark);
  }
  return number;
}

std::string FirstTextOf(SceneObject& object) {
  std::string text;
  // Once a text is found the others no longer change it, so the first in the order of the scene
  // stays.
  ForActive(object, [&](const SceneObject& part) { text = text.empty() ? TextOf(part) : text; });
  return text;
}

std::string NameOf(SceneObject& object) {
  constexpr int ABOVE = 3;
  std::string name = object.Name();
  const SceneObject* at = object.Parent();
  // Up to three parents go in front, so that objects of the same name can be told apart, as in
  // "Shop/List/Row/Buy".
  for (int i = 0; i < ABOVE && at; ++i, at = at->Parent()) {
    name = at->Name() + "/" + name;
  }
  const std::string text = FirstTextOf(object);
  return text.empty() ? name : name + " \"" + text + "\"";
}

/// What matches in the texts on the screen. If there are `signs`, texts without any of them can't, which is
/// quick to tell.
std::vector<std::string> FindMatches(const Pattern& pattern, std::string_view signs = {}) {
  std::vector<std::string> found;
  ForActive(World::Get().Root(), [&](SceneObject& object) {
    const std::string text = TextOf(object);
    if (!signs.empty() && text.find_first_of(signs) == text.npos) {
      return;
    }
    for (const auto& match : pattern.FindAll(text)) {
      // Asked only once something matches, as measuring an object means walking up its parents.
      if (SeenPart(object)) {
        found.emplace_back(match.groups[0]);
      }
    }
  });
  return found;
}

}  // namespace

std::vector<ScreenTarget::Word> ScreenTarget::Split(std::string_view line) {
  constexpr std::string_view SPACES = " \t\r";
  std::vector<Word> words;
  while (true) {
    // With nothing but spaces left the search gives npos; the smaller value, the size, then
    // empties the line and ends the loop.
    line.remove_prefix(std::min(line.find_first_not_of(SPACES), line.size()));
    if (line.empty()) {
      return words;
    }
    const bool isQuoted = line.front() == '"';
    line.remove_prefix(isQuoted ? 1 : 0);
    // A closing quote ends the word even without a space after it: "Buy"#2 becomes the quoted word
    // Buy and the plain word #2, which Take puts together again.
    const size_t end = isQuoted ? line.find('"') : std::min(line.find_first_of(SPACES), line.size());
    if (end == line.npos) {
      throw std::invalid_argument("a quotation mark is missing");
    }
    words.push_back({std::string(line.substr(0, end)), isQuoted});
    line.remove_prefix(end + (isQuoted ? 1 : 0));
  }
}

// Reads a name, then an optional number, then an optional "by" with a quoted text. Only words that
// were used are removed, so the caller finds the rest of its line at the front.
ScreenTarget ScreenTarget::Take(std::vector<Word>& words) {
  constexpr std::string_view FIELD = "field:";
  if (words.empty() || words[0].text.empty()) {
    throw std::invalid_argument("it doesn't say what is meant");
  }
  Word word = words[0];
  words.erase(words.begin());
  ScreenTarget target;
  // In plain words the number is part of the word. In quotes a # belongs to the text, so there
  // only a separate word after it can be the number.
  if (!word.isQuoted) {
    target._number = TakePlace(word.text);
  } else if (!words.empty() && !words[0].isQuoted && words[0].text.starts_with('#')) {
    target._number = TakePlace(words[0].text);
    words.erase(words.begin());
  }
  target._name = word.text;
  Vector2 point;
  int length = 0;
  if (word.isQuoted) {
    target._kind = Kind::TEXT;
  } else if (word.text.starts_with(FIELD)) {
    target._kind = Kind::FIELD;
    target._name = word.text.substr(FIELD.size());
  } else if (std::sscanf(word.text.c_str(), "%f,%f%n", &point.x, &point.y, &length) == 2 &&
             static_cast<size_t>(length) == word.text.size()) {
    target._kind = Kind::POINT;
    // The line counts y from the top and the screen from the bottom: on a screen 720 high,
    // "640,300" becomes y 420.
    target._point = {point.x, Screen().height - point.y};
  } else {
    target._kind = Kind::NAME;
  }
  // A "by" without a quoted text after it isn't part of the target and stays for the caller.
  if (words.size() > 1 && !words[0].isQuoted && words[0].text == "by" && words[1].isQuoted) {
    target._near = words[1].text;
    words.erase(words.begin(), words.begin() + 2);
  }
  return target;
}

bool ScreenTarget::IsSeen(const std::vector<Ref<SceneObject>>& typedInto) const {
  const auto isTyped = [&](const Ref<SceneObject>& object) {
    return _kind == Kind::TEXT && std::ranges::any_of(typedInto, [&](const auto& field) {
             return IsAbove(field.Get(), object.Get());
           });
  };
  // Finding nothing makes all_of true and the answer false, just as when each object found is text
  // that was typed in.
  return _point || !std::ranges::all_of(Find(), isTyped);
}

std::vector<Ref<SceneObject>> ScreenTarget::Find() const {
  auto found = FindAll();
  if (_number == 0) {
    return found;
  }
  // A place beyond the last gives nothing rather than the last one. The count runs over what a
  // "by" has left.
  if (_number > found.size()) {
    return {};
  }
  SortByPlace(found);
  return {found[_number - 1]};
}

std::vector<Ref<SceneObject>> ScreenTarget::FindAll() const {
  std::vector<Ref<SceneObject>> found;
  if (_kind == Kind::POINT) {
    return found;
  }
  // Comes before anything is measured, since SeenPart below reads the rectangles of the canvases.
  Canvases::Get().Update();
  const auto bound = _kind == Kind::FIELD ? BoundTo(_name) : std::set<const SceneObject*>();
  std::vector<const SceneObject*> neighbours;
  ForActive(World::Get().Root(), [&](SceneObject& object) {
    const bool isFound = _kind == Kind::FIELD  ? bound.contains(&object)
                         : _kind == Kind::NAME ? IsNamed(object, _name)
                                               : IsMeant(_name, TextOf(object));
    if (isFound && SeenPart(object)) {
      found.push_back(&object);
    }
    if (!_near.empty() && IsMeant(_near, TextOf(object)) && SeenPart(object)) {
      neighbours.push_back(&object);
    }
  });
  if (_near.empty()) {
    return found;
  }
  // Each object is rated by its closest neighbour text, and all that share the best rating stay.
  // With two shop rows and "Potion" in the second, the button there shares the row with it and
  // wins over the first row's, which shares only the list. If the text isn't seen, `nearest` stays
  // 0 and nothing is left.
  int nearest = 0;
  std::vector<int> kinships;
  for (const auto& object : found) {
    int kinship = 0;
    for (const SceneObject* neighbour : neighbours) {
      kinship = std::max(kinship, Kinship(object.Get(), neighbour));
    }
    kinships.push_back(kinship);
    nearest = std::max(nearest, kinship);
  }
  std::vector<Ref<SceneObject>> near;
  for (size_t i = 0; i < found.size(); ++i) {
    if (nearest > 0 && kinships[i] == nearest) {
      near.push_back(found[i]);
    }
  }
  return near;
}

ScreenTarget::Spot ScreenTarget::FindSpot(bool isDragged, std::optional<Vector2> before) const {
  if (_point) {
    return {_point, {}};
  }
  Spot spot;
  for (const auto& object : Find()) {
    const Rect seen = SeenPart(*object).value_or(Rect());
    std::vector<Vector2> points;
    // The old place goes first, so a target that still can be reached there isn't pressed
    // somewhere else.
    if (before) {
      points.push_back(*before);
    }
    for (const Vector2 share : PLACES) {
      points.push_back(seen.Min() + seen.Size() * share);
    }
    for (const Vector2 point : points) {
      const Touch touch = TouchAt(point, *object, isDragged);
      if (!touch.obstacle.empty()) {
        // The first obstacle is kept, which comes from the old place or the middle and tells more
        // than those of the edges.
        spot.obstacle = spot.obstacle.empty() ? touch.obstacle : spot.obstacle;
      } else if (!touch.isPart) {
        return {point, {}};
      } else if (!spot.point) {
        // A press that lands on a part is only the second choice: it is used if no other place of
        // this object reaches the object itself. Only then would the next object get its turn.
        spot.point = point;
      }
    }
    if (spot.point) {
      return {spot.point, {}};
    }
  }
  spot.obstacle = spot.obstacle.empty() ? "it is not on the screen" : spot.obstacle;
  return spot;
}

std::vector<ScreenTarget::Pressable> ScreenTarget::FindPressable(SceneObject* top) {
  Canvases::Get().Update();
  std::vector<Pressable> found;
  ForActive(top ? *top : World::Get().Root(), [&](SceneObject& object) {
    // Passes over labels and pictures whose press goes to something above them, so that a button
    // is listed once and not again for each of its parts.
    if (HandlerOf(&object).Get() != &object) {
      return;
    }
    const auto seen = SeenPart(object);
    for (const Vector2 share : PLACES) {
      const Vector2 point = seen ? seen->Min() + seen->Size() * share : Vector2();
      // An unseen object is marked as a part, which keeps it off the list without a hit test.
      const Touch touch = seen ? TouchAt(point, object) : Touch{.isPart = true};
      if (touch.obstacle.empty() && !touch.isPart) {
        found.push_back({point, NameOf(object)});
        return;
      }
    }
  });
  return found;
}

std::vector<std::string> ScreenTarget::FindKeys() {
  // Finds "INVENTORY/TITLE" but not "LEVEL_10", as each further part needs a letter with something
  // after it, nor "HP_MAX", as the first part needs three characters. The checks at both ends keep
  // it from matching inside a longer word or path.
  static const Pattern KEY(R"((?<![\w/])[A-Z][A-Z0-9]{2,}([_/][A-Z0-9_]*[A-Z][A-Z0-9_]+)+(?![\w/]))");
  // The pattern can't match without one of these two signs, so skipping texts that have neither
  // loses nothing.
  return FindMatches(KEY, "_/");
}

std::vector<std::string> ScreenTarget::FindWords(Alphabet alphabet) {
  // At least two letters in a row, so a lone "x" as in "x5" isn't reported as a word.
  static const Pattern LATIN(R"(\p{Latin}{2,})");
  static const Pattern CYRILLIC(R"(\p{Cyrillic}{2,})");
  return FindMatches(alphabet == Alphabet::LATIN ? LATIN : CYRILLIC);
}
