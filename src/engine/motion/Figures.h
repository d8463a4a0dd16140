#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/motion/Figure.h"
#include "engine/Service.h"

/// The figures that the client ships with, by name: "spirit" is assets/animations/spirit.json, or
/// ".svg".
class Figures final : public Service<Figures> {
 public:
  /// The same one each time. Empty if there is none; the log tells it once.
  Ref<Figure> Find(std::string_view name);

 private:
  std::map<std::string, Ref<Figure>, std::less<>> _figures;
};
