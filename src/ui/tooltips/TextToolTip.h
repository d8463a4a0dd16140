#pragma once

#include "ui/tooltips/ToolTip.h"

class Text;

/// The panel of a plain text.
class TextToolTipView final : public BaseToolTip<std::string> {
 private:
  void HandleDataChanged() override;

  Authored<Text> _text{"_text"};
};

/// Explains its object by a text.
class TextToolTip final : public ToolTip, public IToolTipDataProvider {
 public:
  const std::string& GetText() const { return _text; }
  void SetText(std::string_view text) { _text = std::string(text); }
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<std::string> _text{"_text"};
};
