#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

/// Names its object for the hint guide, which finds it by the id.
class GuideTargetView final : public Component {
 public:
  const std::string& Id() const { return _id; }
  void SetId(std::string_view id) { _id = std::string(id); }

 private:
  Authored<std::string> _id{"Id"};
};
