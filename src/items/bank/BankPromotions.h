/*
 * Declares the banners of promotions, the view that keeps them in the gallery, the mediator that
 * feeds this view, and the window with the details. The promotion's row is what passes between
 * them: it comes in with the model's list and goes out again with the click events, so a receiver
 * knows which promotion is meant without knowing the banner.
 */
#pragma once

#include "data/tables/Row.h"
#include "framework/AbstractViewMediator.h"
#include "items/bank/BankGalleryView.h"
#include "session/bank/BankController.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Labels.h"
#include "ui/windows/BaseDialogWindow.h"

/// The banner of a promotion.
class BankPromotionView final : public Component {
 public:
  // ShowPromotions compares by this to find out whether the banners are still current.
  const Row<protocol::dic::PromotionsDic>& PromotionsDic() const { return _promotionsDic; }
  void SetPromotionsDic(Row<protocol::dic::PromotionsDic> promotion);

  Event<const Row<protocol::dic::PromotionsDic>&> InfoButtonClickedEvent;

  void Awake() override;

 private:
  void HandleInfo() { InfoButtonClickedEvent(_promotionsDic); }

  Authored<GameRawImage> _bgImage{"_bgImage"};
  Authored<Text> _text{"_text"};
  Authored<Button> _infoButton{"_infoButton"};
  // Empty until SetPromotionsDic, which the view calls before the banner enters the gallery.
  Row<protocol::dic::PromotionsDic> _promotionsDic;
};

/// Puts a banner into the bank's gallery for each promotion that runs.
class BankPromotionsView final : public Component {
 public:
  /// In place of those before.
  void ShowPromotions(const std::vector<Row<protocol::dic::PromotionsDic>>& promotions);

  // Passes on the clicks of all banners, so the mediator listens in one place while the banners
  // come and go.
  Event<const Row<protocol::dic::PromotionsDic>&> ShowInfoEvent;

  void Start() override;
  void OnDestroy() override;

 private:
  void HandleInfo(const Row<protocol::dic::PromotionsDic>& promotion) { ShowInfoEvent(promotion); }

  Authored<BankGalleryView> _bankGallery{"_bankGallery"};
  Template<BankPromotionView> _promotionTemplate{"_promotionTemplate"};
  // In the order of the promotions shown, which the comparison in ShowPromotions relies on.
  std::vector<Ref<BankPromotionView>> _promotions;
  // Made in Start and given up in OnDestroy; empty if no bank was running at Start.
  Ref<Object> _mediator;
};

// Links the banners to the bank's model for as long as the view holds it.
class BankPromotionsViewMediator final
    : public AbstractCozyViewMediator<bank::BankModel, bank::BankEvents, bank::BankController,
                                      BankPromotionsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BankPromotionsView>& view) override;
  // The event brings no list of its own, so the promotions are read from the model.
  void ShowPromotions() { View()->ShowPromotions(Model()->ActivePromotions); }
  void ShowInfo(const Row<protocol::dic::PromotionsDic>& promotion);
};

class BankPromotionInfoWindowArgs final : public BaseDialogWindowArgs {
 public:
  // Derives the title and the description from the row, so a caller needs nothing else.
  explicit BankPromotionInfoWindowArgs(Row<protocol::dic::PromotionsDic> promotion);

  const Row<protocol::dic::PromotionsDic> PromotionsDic;
};

/// What a promotion is about, and what can be won.
class BankPromotionInfoWindow final : public BaseDialogWindow<BankPromotionInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/BankPromotionInfoWindow";

  static Ref<BankPromotionInfoWindow> Show(Row<protocol::dic::PromotionsDic> promotion);

 private:
  void HandleContent() override;

  Authored<GameRawImage> _gameRawImage{"_gameRawImage"};
  Authored<Text> _prizeTitle{"_prizeTitle"};
  Authored<Text> _superPrizeTitle{"_superPrizeTitle"};
};
