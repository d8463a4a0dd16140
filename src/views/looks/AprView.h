#pragma once

#include "data/tables/DictWrappers.h"
#include "engine/ui/PointerHandlers.h"
#include "session/looks/AprData.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/IArtifactView.h"
#include "ui/renderers/AbstractDataRenderer.h"
#include "ui/tooltips/ToolTip.h"

class AprGridView;
class IGame;
class IGuideTarget;

/// A mark on the picture of a look that tells of its discount. It stands on the picture's own object.
class IAprDiscountWidget {
 public:
  /// None if no medal brings the look.
  virtual void SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) = 0;

 protected:
  ~IAprDiscountWidget() = default;
};

/// The picture of a look: `_look->SetData(user->Apr())`. It is grey if `SetAchieved(false)`, unless it is a
/// special one or a finger is on it. A press opens the window about it, or does what `Mode` says: a monster's
/// look has no such window.
class AprView : public AbstractDataRenderer<Ref<AprDicWrapper>>,
                public IToolTipDataProvider,
                public IPointerClickHandler,
                public IPointerEnterHandler,
                public IPointerExitHandler {
 public:
  InteractiveBehavior Mode() const { return _mode; }
  void SetMode(InteractiveBehavior mode) { _mode = mode; }
  void SetAchieved(bool isAchieved);
  void SetGrayscale(float value, float duration = 0) { _gameAssetView->SetGrayscale(value, duration); }
  /// For a cell of a list, which knows more of the look. Only there a long press explains it.
  void SetAprGridView(AprGridView* view);

  /// The player's own look that is shown; throws if no medal brings it.
  Ref<aprs::AprData> GetAprData() const;
  Ref<BaseToolTipData> GetData() override;

  /// In the mode `ClickMode`.
  Event<AprView&> ClickEvent;

  void OnDisable() override;
  void OnPointerClick(PointerData& data) override;
  void OnPointerEnter(PointerData&) override { SetIsPointerOver(true); }
  void OnPointerExit(PointerData&) override { SetIsPointerOver(false); }

 protected:
  void StartListenEvents(const Ref<AprDicWrapper>& apr) override;
  void HandleDataChanged() override;
  virtual void SetAsset(const Ref<AprDicWrapper>& apr);

 private:
  void SetIsPointerOver(bool isOver);
  void ValidateGrayScale();
  void HandleDiscountWidget();
  Ref<aprs::AprData> TryGetAprData() const;

  Authored<GameAssetViewRawImage> _gameAssetView{"_gameAssetView"};
  Authored<GameRawImage> _ribbon{"_ribbon", Field::MAY_MISS};
  Authored<ToolTip> _toolTip{"_toolTip", Field::MAY_MISS};
  Authored<bool> _use128Asset{"_use128Asset", false};
  Authored<InteractiveBehavior> _mode{"_mode", InteractiveBehavior::Default};
  // The view's own look: of a common one, while it is grey, of a special one, and of one that belongs to a
  // single player.
  Authored<std::string> _bgDefaultSprite{"_bgDefaultSprite", "item-blue"};
  Authored<std::string> _bgGreySprite{"_bgGreySprite", "item-grey"};
  Authored<std::string> _bgSilverSprite{"_bgSilverSprite", "item-violet"};
  Authored<std::string> _bgGoldSprite{"_bgGoldSprite", "item-gold"};
  Weak<AprGridView> _aprGridView;
  bool _isPointerOver = false;
  bool _isAchieved = true;
};

/// A small one, for toasts and the like.
class AprViewSmall final : public AbstractDataRenderer<Ref<AprDicWrapper>>, public IToolTipDataProvider {
 public:
  Ref<BaseToolTipData> GetData() override;

 private:
  void HandleDataChanged() override;

  Authored<GameAssetViewRawImage> _gameAssetView{"_gameAssetView"};
};
