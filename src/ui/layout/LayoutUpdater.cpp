#include "ui/layout/LayoutUpdater.h"

#include "engine/ui/Text.h"

namespace {

Task<> RebuildLater(RectTransform& rect) {
  co_await NextFrame();
  rect.MarkForRebuild();
}

}  // namespace

void LayoutUpdater::Rebuild() {
  // What is hidden is laid out when it is shown.
  if (GetObject().IsActive()) {
    StartRoutine(RebuildLater(GetRect()));
  }
}

const std::string& TextFieldWhitLayoutUpdater::GetText() const { return _textField->GetText(); }
void TextFieldWhitLayoutUpdater::SetText(std::string_view text) {
  _textField->SetText(text);
  _layoutUpdater->Rebuild();
}

COMPONENT(LayoutUpdater);
COMPONENT(TextFieldWhitLayoutUpdater);
