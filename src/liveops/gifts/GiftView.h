#pragma once

#include "engine/ui/Text.h"
#include "liveops/gifts/GiftsModel.h"
#include "ui/assets/GameImage.h"
#include "ui/states/ButtonWithCost.h"

namespace gifts {

/// The card of a gift.
class GiftView final : public Component {
 public:
  /// The purse pays for it.
  void Init(const Ref<Payer>& payer, const GiftRow& gift);
  const GiftRow& GiftDic() const { return _giftDic; }
  GameImage& Icon() const { return *_icon; }
  void SetButtonActive(bool isActive) { _costButton->SetInteractable(isActive); }

  Event<GiftView&> SendGiftEvent;
  Event<GiftView&> OpenGiftInfoEvent;

  void Awake() override;

 private:
  void HandleSendClicked() { SendGiftEvent(*this); }
  void HandleInfoClicked() { OpenGiftInfoEvent(*this); }

  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description", Field::MAY_MISS};
  Authored<ButtonWithCost> _costButton{"_costButton"};
  Authored<Button> _infoButton{"_infoButton", Field::MAY_MISS};
  /// Behind its picture.
  Authored<SceneObject> _stage{"_stage"};
  /// Of the card itself, before its colour.
  Authored<std::string> _cardLook{"_cardLook"};
  GiftRow _giftDic;
};

/// Whom the gift is for, as far as that is known, and how many can still be sent today.
std::string GiftAnnotation(const GiftsModel& model);
std::string GiftsLeftText(const GiftsModel& model);
std::string MaxGiftsText(const GiftsModel& model);

}  // namespace gifts
