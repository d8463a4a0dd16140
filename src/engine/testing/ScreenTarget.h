#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

class SceneObject;

/// Something on the screen, named in the way in which a player or a template knows it:
///
///     "Accept"            what has this text; "Welcome..." and "...device" know a part of it
///     field:_okButton     what a template binds to this field
///     ArenaBuilding       what has a component of this class or is an object of this name, also in the world
///     640,300             a point of the picture, from its upper left
///     field:_buy by "Potion"    of several the one that stands nearest to this text in the tree
///     ArtifactView#2, "Buy"#2   the second of several, as one reads: line by line
class ScreenTarget {
 public:
  /// A word, or what stood in quotes.
  struct Word {
    std::string text;
    bool isQuoted = false;
  };
  /// Throws `std::invalid_argument` if a quote isn't closed.
  static std::vector<Word> Split(std::string_view line);

  /// Takes its words off the front. Throws `std::invalid_argument` if there are none that name something.
  static ScreenTarget Take(std::vector<Word>& words);

  bool IsPoint() const { return _point.has_value(); }
  /// What is seen of it now, in the order of the scene. Points are always there, and no object.
  /// Texts below `typedInto` don't count: they are what the player has typed himself.
  bool IsSeen(const std::vector<Ref<SceneObject>>& typedInto = {}) const;
  std::vector<Ref<SceneObject>> Find() const;

  /// Where a press reaches it, or a finger that will drag it; if it can't, why.
  struct Spot {
    std::optional<Vector2> point;
    std::string obstacle;
  };
  /// Where it was reached `before` is kept as long as it serves.
  Spot FindSpot(bool isDragged = false, std::optional<Vector2> before = {}) const;

  /// Something that takes a press now: where, and its name with those above it and the text on it.
  struct Pressable {
    Vector2 point;
    std::string name;
  };
  /// Everywhere, or only below an object.
  static std::vector<Pressable> FindPressable(SceneObject* top = nullptr);

  /// Texts on the screen that should have been translated: "INVENTORY/TITLE".
  static std::vector<std::string> FindKeys();
  /// Words on the screen in this alphabet.
  enum class Alphabet { LATIN, CYRILLIC };
  static std::vector<std::string> FindWords(Alphabet alphabet);

 private:
  enum class Kind { TEXT, FIELD, NAME, POINT };

  /// All that have the name or text, and those texts that tell them apart.
  std::vector<Ref<SceneObject>> FindAll() const;

  Kind _kind = Kind::POINT;
  std::string _name;
  /// A text that stands near it, or none.
  std::string _near;
  /// Which of several, from 1; 0 means any.
  size_t _number = 0;
  std::optional<Vector2> _point;
};
