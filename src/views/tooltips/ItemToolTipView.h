#pragma once

#include "ui/tooltips/ToolTipData.h"
#include "views/info/ArtifactInformationBox.h"
#include "views/items/ArtikulView.h"

/// A kind of item with its name beside it.
class ArtikulViewWhitTitle final : public Component {
 public:
  void SetData(const Ref<ArtikulData>& artikul);

 private:
  Authored<ArtikulView> _artikulView{"_artikulView"};
  Authored<Text> _title{"_title"};
};

/// Tells of an item or a kind of item.
class ItemToolTipView final : public BaseToolTip<Ref<ArtifactInfoProvider>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ItemToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<ArtikulViewWhitTitle> _header{"_header"};
  Authored<ArtifactInformationBox> _infoBox{"_infoBox"};
};
