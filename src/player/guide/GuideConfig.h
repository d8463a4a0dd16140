#pragma once

#include <optional>

#include "data/tables/Row.h"
#include "player/guide/StepLayoutConfig.h"

namespace protocol::dic {
class TutorialStepDic;
}

namespace guide {

struct GuideId {
  uint32_t TutorialId = 0;
  uint32_t StepId = 0;

  /// "12-3"
  std::string ToString() const;
};

/// One step of a hint: it points at one target.
class GuideConfig final : public Object {
 public:
  explicit GuideConfig(Row<protocol::dic::TutorialStepDic> row);

  const GuideId Id;
  const Row<protocol::dic::TutorialStepDic> StepDic;

  /// All is at its default where the row's text can't be read.
  const StepLayoutConfig& Layout() const;
  /// For the step editor. An edited layout uses the speech bubble.
  void SetLayout(StepLayoutConfig layout);
  Event<> LayoutChangedEvent;

 private:
  mutable std::optional<StepLayoutConfig> _layout;
};

}  // namespace guide
