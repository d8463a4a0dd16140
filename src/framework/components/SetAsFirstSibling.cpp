#include "engine/scene/Component.h"

namespace {

/// Draws its object behind its siblings, wherever code adds it.
class SetAsFirstSibling final : public Component {
 public:
  void Awake() override { GetObject().SetAsFirstSibling(); }
};

}  // namespace

COMPONENT(SetAsFirstSibling);
