#include <cmath>

#include "engine/scene/Component.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"

/// Lets a text of several lines be no wider than its longest one. Acts once, when the text is first shown.
class LayoutElementRichTextBoundsPreferedWidthSetter final : public Component {
 public:
  void Start() override {
    Get<Text>()->BeforeRenderEvent += {this, &LayoutElementRichTextBoundsPreferedWidthSetter::Fit};
  }

 private:
  void Fit() {
    const auto text = Get<Text>();
    const auto element = Get<LayoutElement>();
    text->BeforeRenderEvent -= {this, &LayoutElementRichTextBoundsPreferedWidthSetter::Fit};
    const float width = std::ceil(text->TextBounds().width + 10);
    if (text->LineCount() < 2) {
      element->SetPreferredWidth(-1);
    } else if (width < GetRect().Size().x) {
      element->SetPreferredWidth(width);
    }
  }
};

COMPONENT(LayoutElementRichTextBoundsPreferedWidthSetter);
