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
  /// Tells more than the text, which is shown again once there is none.
  void SetDataProvider(Ref<IToolTipDataProvider> provider) { _dataProvider = std::move(provider); }

  // Of the panel, in units of the canvas; what is unset is left to its template.

  void SetMinSize(Vector2 size) { _minSize = size; }
  void SetMaxSize(Vector2 size) { _maxSize = size; }

  Ref<BaseToolTipData> GetData() override;
  void OnDestroy() override { _dataProvider = nullptr; }

 private:
  Authored<std::string> _text{"_text"};
  Authored<Vector2> _minSize{"_minSize", Vector2{UNSET, UNSET}};
  Authored<Vector2> _maxSize{"_maxSize", Vector2{UNSET, UNSET}};
  Ref<IToolTipDataProvider> _dataProvider;
};

/// Lets whoever made an object tell its tooltip. It stands beside a `ToolTip`.
class ToolTipDelegate final : public Component, public IToolTipDataProvider {
 public:
  void Init(Callback<Ref<BaseToolTipData>()> getData) { TooltipDelegate = std::move(getData); }
  Ref<BaseToolTipData> GetData() override { return TooltipDelegate(); }
  void OnDestroy() override { TooltipDelegate = {}; }

  Callback<Ref<BaseToolTipData>()> TooltipDelegate;
};
