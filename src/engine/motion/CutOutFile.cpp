/*
 * Turns the bytes of an SVG file into the contents of a cut-out figure. The page is read first,
 * because its corner and scale convert the coordinates of the parts, then come the animations and
 * the parts. Each group directly below the root becomes one part: its drawing goes onto a common
 * sheet, while its data attributes give its joint, its carrier and its motion keys. Faults are
 * thrown from deep inside and become a text and an empty reference at the outermost call.
 */
#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/motion/CutOutFigure.h"
#include "engine/motion/FigureSheet.h"

namespace {

using Part = CutOutFigure::Part;

constexpr size_t MOST_PARTS = 1000;
constexpr int MOST_FRAMES = 100'000;
constexpr double MOST_RATE = 1000;

[[noreturn]] void Fail(const std::string& fault) { throw std::runtime_error(fault); }

std::vector<float> NumbersOf(std::string_view text) {
  std::vector<float> numbers;
  const char* at = text.data();
  const char* const end = at + text.size();
  while (true) {
    // from_chars skips no leading space itself, so separators are passed over here. A run of them
    // counts as one: "1, ,2" gives two numbers.
    at = std::find_if(at, end, [](char letter) { return letter != ' ' && letter != ',' && letter != '\n'; });
    if (at == end) {
      return numbers;
    }
    float number = 0;
    const auto [rest, error] = std::from_chars(at, end, number);
    // from_chars also accepts "inf" and "nan", which would spoil all later arithmetic. Numbers
    // need no separator if a sign parts them: "1-2" gives 1 and -2.
    if (error != std::errc() || !std::isfinite(number)) {
      Fail("'" + std::string(text.substr(0, 40)) + "' are no numbers");
    }
    numbers.push_back(number);
    at = rest;
  }
}

/// As many as wanted; empty without the attribute.
std::vector<float> NumbersOf(pugi::xml_node node, const char* attribute, size_t wanted) {
  const auto numbers = NumbersOf(node.attribute(attribute).value());
  // Fail doesn't return; the comma only gives both branches of the conditional the same type.
  return numbers.empty() || numbers.size() == wanted
             ? numbers
             : (Fail(std::string(attribute) + " takes " + std::to_string(wanted) + " numbers"), numbers);
}

// Reads pairs of frame and value, scaling only the value: "0 0 30 5" at a scale of 2 gives 0 at
// frame 0 and 10 at frame 30. Without the attribute there are no keys.
std::vector<Part::Key> KeysOf(pugi::xml_node group, const char* motion, float scale) {
  const auto numbers = NumbersOf(group.attribute(motion).value());
  if (numbers.size() % 2 != 0) {
    Fail(std::string(motion) + " lacks a value");
  }
  std::vector<Part::Key> keys;
  for (size_t i = 0; i < numbers.size(); i += 2) {
    keys.push_back({numbers[i], numbers[i + 1] * scale});
  }
  // Two keys on the same frame pass, as only a falling frame breaks the order.
  if (!std::ranges::is_sorted(keys, {}, &Part::Key::frame)) {
    Fail(std::string(motion) + " runs backwards");
  }
  return keys;
}

std::string TextOf(pugi::xml_node node) {
  std::ostringstream text;
  node.print(text, "", pugi::format_raw);
  return text.str();
}

/// Without what only tells how it moves.
std::string DrawingOf(pugi::xml_node group) {
  // Works on a copy, since the group's own attributes are still needed: its box is read afterwards
  // or before, and the names of the parts point into the document. Without the motion attributes,
  // parts that look alike give equal texts, which the sheet draws once.
  pugi::xml_document copy;
  pugi::xml_node drawing = copy.append_copy(group);
  drawing.remove_attribute("id");
  for (pugi::xml_attribute one = drawing.first_attribute(); one;) {
    // Fetched first, because removing an attribute destroys its link to the next.
    const pugi::xml_attribute next = one.next_attribute();
    if (std::string_view(one.name()).starts_with("data-")) {
      drawing.remove_attribute(one);
    }
    one = next;
  }
  return TextOf(drawing);
}

/// Who is carried by himself in the end would never be placed.
void CheckForRings(const std::vector<Part>& parts) {
  for (const Part& part : parts) {
    // A chain without a ring passes each part at most once, so more steps than parts prove a ring.
    // Among three parts, the fourth step must be a repeat. A part that carries itself is caught
    // too.
    size_t steps = 0;
    for (int carrier = part.carrier; carrier >= 0; carrier = parts[static_cast<size_t>(carrier)].carrier) {
      if (++steps > parts.size()) {
        Fail("its parts carry each other in a ring");
      }
    }
  }
}

class Reader {
 public:
  explicit Reader(const std::string& bytes) {
    // Keeps text that is nothing but space where it is an element's sole child, such as a tspan
    // holding one blank.
    if (const auto result = _document.load_buffer(bytes.data(), bytes.size(),
                                                  pugi::parse_default | pugi::parse_ws_pcdata_single);
        !result) {
      Fail(result.description());
    }
    // Without an svg element this is a null node, whose attributes read as empty, so ReadPage
    // fails for want of a page.
    _root = _document.child("svg");
  }

  // Moves the contents out, so a reader is good for one call.
  CutOutFigure::Contents Read() {
    ReadPage();
    ReadAnimations();
    ReadParts();
    return std::move(_contents);
  }

 private:
  void ReadPage() {
    const auto page = NumbersOf(_root, "viewBox", 4);
    if (page.empty()) {
      Fail("it has no page");
    }
    _corner = {page[0], page[1]};
    _contents.size = {_root.attribute("width").as_float(page[2]),
                      _root.attribute("height").as_float(page[3])};
    // Asks for what is wanted rather than what is wrong, so that NaN fails as well. The page is
    // checked too, because the scale divides by it.
    const auto isSound = [](float size) { return size >= 1 && size <= PictureSource::MAX_SIZE; };
    if (!isSound(page[2]) || !isSound(page[3]) || !isSound(_contents.size.x) || !isSound(_contents.size.y)) {
      Fail("its size can't be shown");
    }
    // The smaller ratio keeps the proportions: a page of 200 by 100 shown at 400 by 300 is scaled
    // by 2, not 3.
    _scale = std::min(_contents.size.x / page[2], _contents.size.y / page[3]);
  }

  void ReadAnimations() {
    const pugi::xml_node metadata = _root.child("metadata");
    _contents.rate = metadata.attribute("rate").as_double(60);
    if (!(_contents.rate > 0 && _contents.rate <= MOST_RATE)) {
      Fail("its rate can't be played");
    }
    for (const pugi::xml_node animation : metadata.children("animation")) {
      const int begin = animation.attribute("begin").as_int();
      const int end = animation.attribute("end").as_int();
      // A missing begin or end reads as 0. An animation may begin and end on the same frame.
      if (begin < 0 || end < begin || end > MOST_FRAMES) {
        Fail("its frames can't be played");
      }
      _contents.animations.push_back({animation.attribute("name").value(), begin, end});
    }
    if (_contents.animations.empty()) {
      Fail("it has no animations");
    }
  }

  void ReadParts() {
    std::string shared;
    std::vector<pugi::xml_node> groups;
    std::map<std::string_view, int> names;
    for (const pugi::xml_node node : _root.children()) {
      const std::string_view kind = node.name();
      // Each drawing is rendered as a document of its own, so styles and definitions have to go
      // with every one of them.
      if (kind == "style" || kind == "defs") {
        shared += TextOf(node);
      } else if (kind == "g") {
        // The index is also that of the part, as parts are read in the same order. Collecting the
        // names beforehand lets a part be carried by one further down the file. Of two equal ids
        // the first counts.
        names.emplace(node.attribute("id").value(), static_cast<int>(groups.size()));
        groups.push_back(node);
      }
    }
    if (groups.empty() || groups.size() > MOST_PARTS) {
      Fail("it has " + std::to_string(groups.size()) + " parts");
    }
    auto sheet = std::make_unique<FigureSheet>(std::move(shared), _scale);
    std::vector<size_t> drawings;
    for (const pugi::xml_node group : groups) {
      Part& part = _contents.parts.emplace_back(ReadPart(group));
      if (const pugi::xml_attribute carrier = group.attribute("data-in")) {
        const auto found = names.find(carrier.value());
        if (found == names.end()) {
          Fail("nothing is called '" + std::string(carrier.value()) + "'");
        }
        part.carrier = found->second;
      }
      // The 0 only keeps drawings in step with parts; it is never looked up, since the loop below
      // tests the same width.
      drawings.push_back(part.box.width > 0 ? sheet->Add(DrawingOf(group), BoxInFile(group)) : 0);
    }
    CheckForRings(_contents.parts);
    if (!sheet->Arrange()) {
      Fail("its parts are too large");
    }
    // Places are shares of the whole sheet, so they can be asked for only after it is arranged.
    for (size_t i = 0; i < drawings.size(); ++i) {
      if (Part& part = _contents.parts[i]; part.box.width > 0) {
        part.picture = sheet->PlaceOf(drawings[i]);
      }
    }
    _contents.sheet = std::move(sheet);
  }

  static Rect BoxInFile(pugi::xml_node group) {
    const auto box = NumbersOf(group, "data-box", 4);
    return box.empty() ? Rect() : Rect{box[0], box[1], box[2], box[3]};
  }

  // From units of the file to pixels of the figure: with the corner at (10, 20) and a scale of 2,
  // (15, 30) becomes (10, 20).
  Vector2 Place(float x, float y) const { return (Vector2{x, y} - _corner) * _scale; }

  Part ReadPart(pugi::xml_node group) const {
    Part part;
    // A part without a proper box keeps an empty one and gets no picture, but can still move and
    // carry others.
    if (const Rect box = BoxInFile(group); box.width > 0 && box.height > 0) {
      part.box = Rect::Between(Place(box.x, box.y), Place(box.Right(), box.Top()));
    }
    const auto joint = NumbersOf(group, "data-joint", 2);
    part.joint = joint.empty() ? part.box.Center() : Place(joint[0], joint[1]);
    if (const auto tip = NumbersOf(group, "data-tip", 2); !tip.empty()) {
      part.reach = Place(tip[0], tip[1]) - part.joint;
    }
    constexpr const char* NAMES[CutOutFigure::MOTIONS] = {"data-x",    "data-y",    "data-turn", "data-wide",
                                                          "data-high", "data-bend", "data-alpha"};
    for (size_t i = 0; i < CutOutFigure::MOTIONS; ++i) {
      // The names stand in the order of the motions' indices. Only the first two are distances in
      // the file's units and need scaling.
      part.motions[i] = KeysOf(group, NAMES[i], i < 2 ? _scale : 1);
    }
    return part;
  }

  pugi::xml_document _document;
  pugi::xml_node _root;
  CutOutFigure::Contents _contents;
  Vector2 _corner;
  float _scale = 1;
};

}  // namespace

// On failure `fault` takes the exception's text; on success it is left as it was.
Ref<Figure> CutOutFigure::Read(const std::string& bytes, std::string_view name, std::string& fault) {
  try {
    return Make<CutOutFigure>(name, Reader(bytes).Read());
  } catch (const std::exception& exception) {
    fault = exception.what();
    return {};
  }
}
