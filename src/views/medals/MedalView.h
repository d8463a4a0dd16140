#pragma once

#include "data/medals/MedalData.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/IArtifactView.h"
#include "ui/renderers/AbstractDataRenderer.h"
#include "ui/tooltips/ToolTip.h"

class IGuideTarget;

/// The card of one rank of a medal: `_medal->SetData(medalData->CurrentMedal())`. A press tells more about
/// it, or does what `Mode` says.
class MedalView final : public AbstractDataRenderer<Ref<MedalDicWrapper>>,
                        public IPointerClickHandler,
                        public IToolTipDataProvider {
 public:
  InteractiveBehavior Mode() const { return _mode; }
  void SetMode(InteractiveBehavior mode) { _mode = mode; }
  /// Whether it is held, as at first; grey if not.
  bool Achieved() const { return _achieved; }
  void SetAchieved(bool achieved);
  void SetSaleEnabled(bool isOnSale) { _saleIcon->SetActive(isOnSale); }
  /// Somebody's medal, if the card is to tell how long he keeps it.
  const Ref<::MedalData>& MedalData() const { return _medalData; }
  void SetMedalData(Ref<::MedalData> medalData) { _medalData = std::move(medalData); }

  /// Empty without data.
  Row<protocol::dic::MedalDic> MedalDic() const { return Data() ? Data()->Data() : nullptr; }
  /// None in a template that the hint guide doesn't point at.
  Ref<IGuideTarget> GuideTarget() const;

  /// In the mode `ClickMode`.
  Event<MedalView&> ClickEvent;

  void OnPointerClick(PointerData& data) override;
  Ref<BaseToolTipData> GetData() override;

 private:
  void HandleDataChanged() override;
  void StartListenEvents(const Ref<MedalDicWrapper>& medal) override;
  bool ValidateDataImmediately() const override { return true; }
  void ValidateRankAndAchievement();

  Authored<InteractiveBehavior> _mode{"_mode", InteractiveBehavior::Default};
  Authored<GameRawImage> _icon{"_icon"};
  /// The card's look tells the rank. A medal that stands free has none.
  Authored<bool> _framed{"_framed", true};
  /// A frame of the rank. Without one the card's own look shows the rank.
  Authored<GameRawImage> _bg{"_bg", Field::MAY_MISS};
  /// The badge with the rank's numeral. The last rank has none.
  Authored<SceneObject> _rankBg{"_rankBg"};
  Authored<Text> _rankLabel{"_rankLabel"};
  Authored<SceneObject> _saleIcon{"_saleIcon"};
  Authored<ToolTip> _toolTip{"_toolTip", Field::MAY_MISS};
  bool _achieved = true;
  Ref<::MedalData> _medalData;
};
