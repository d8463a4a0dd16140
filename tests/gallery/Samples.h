#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

/// A template as the gallery and the tests show it: with sample content, if tests/gallery/samples has a file
/// for it.
///
/// Such a file is itself a template. Its root is the template's file, without a namespace. Inside it, and
/// inside each other, elements named like a field fill that field:
///
///     <BankWindow>
///       <_tabs titles="Best offers|Diamonds"/>
///       <_card in="_container"><_title text="Dragon's Hoard"/></_card>   a copy of the template field _card
///     </BankWindow>
class Sample {
 public:
  /// What code shows (assets/Prefabs), and the samples that compose parts for a look at them.
  static std::vector<Sample> All();

  /// Without folders.
  const std::string& Name() const { return _name; }
  /// To be copied onto a canvas, or into the world if it has no rectangle. Empty if the file can't be read.
  Ref<SceneObject> Original() const;

 private:
  Sample(std::string name, std::string path, std::string text)
      : _name(std::move(name)), _path(std::move(path)), _text(std::move(text)) {}

  std::string _name;
  std::string _path;
  std::string _text;
};
