/*
 * Holds a step's table row and the layout read from its JSON.
 */
#include "player/guide/GuideConfig.h"

#include <fmt/format.h>

#include "engine/io/Json.h"
#include "framework/Debug.h"
#include "protocol/DicInterface.pb.h"

namespace guide {

std::string GuideId::ToString() const { return fmt::format("{}-{}", TutorialId, StepId); }

GuideConfig::GuideConfig(Row<protocol::dic::TutorialStepDic> row)
    : Id{row->tutorial_id(), row->step_id()}, StepDic(std::move(row)) {}

const StepLayoutConfig& GuideConfig::Layout() const {
  // Read on first use and then kept. The layout is put in place before reading, so a failure is
  // warned about once and not tried again.
  if (!_layout) {
    _layout.emplace();
    if (const std::string& json = StepDic->payload_json(); !json.empty() && !FromJson(json, *_layout)) {
      Debug::LogWarning("The layout of the hint {0} can't be read", Id.ToString());
    }
  }
  return *_layout;
}

void GuideConfig::SetLayout(StepLayoutConfig layout) {
  layout.Revision = 1;
  _layout = std::move(layout);
  // Raised after storing, so listeners that call Layout() get the new one.
  LayoutChangedEvent();
}

}  // namespace guide
