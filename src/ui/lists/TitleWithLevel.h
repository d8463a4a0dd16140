#pragma once

#include "ui/lists/TitledList.h"

class LevelCounter;

/// A title with a level beside it.
class TitleWithLevel final : public Component {
 public:
  void SetTitle(std::string_view title);
  void SetLevel(uint32_t level);

 private:
  Authored<Text> _title{"_title"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
};
