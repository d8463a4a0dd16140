#include "ui/tooltips/TextToolTip.h"

#include "engine/ui/Text.h"

void TextToolTipView::HandleDataChanged() { _text->SetText(Data()); }

Ref<BaseToolTipData> TextToolTip::GetData() {
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, _text.Get());
}

COMPONENT(TextToolTipView);
COMPONENT(TextToolTip);
