/*
 * Draws an offer's card: price, resources, rewards, sticker, stars, points and looks.
 * HandleDataChanged draws all of it; after that, the events joined in StartListenEvents redraw
 * just the part that changed. Processing takes another way: its handler sets a flag and
 * invalidates, and CommitProperties then decides whether the buy button can be pressed.
 */
#include "items/bank/BankOptionView.h"

#include "data/cost/ResourceSetExt.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicBankExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/ModServices.pb.h"

namespace {

// A type without a row in the table of resources gives an empty asset id.
std::string IconOf(MoneyType type) {
  const auto row = DictExt::GetResourcesDic(Game::Instance()->Get<IDictProvider>()->D(), ToResource(type));
  return row ? ResourcesDicExt::GetIcon64AssetId(*row) : "";
}

}  // namespace

void BankOptionResourceProfitView::SetProfit(const Money::Part& profit, double bonus) {
  _icon->SetAssetId(IconOf(profit.Type));
  _valueTextField->SetText(StringUtils::GetNumberStringWithSpaces(profit.Value));
  // Without a bonus the field is hidden and its text and colour are left as they were.
  _bonusValueTextField->GetObject().SetActive(bonus > 0);
  if (bonus > 0) {
    _bonusValueTextField->SetText("+" + StringUtils::GetNumberStringWithSpaces(bonus));
    // Colours are authored for each resource; one that has no entry gets white.
    const Color* color = _colors.Find(ToResource(profit.Type));
    _bonusValueTextField->SetColor(color ? *color : WHITE);
  }
}

void VipPointsView::SetPoints(int32_t points) {
  _content->SetActive(points > 0);
  _valueLabel->SetText("+" + std::to_string(points));
}

// Empty while the card has no data. HandleDataChanged passes that on to the ad part, and
// CommitProperties takes it as nothing to buy.
Ref<bank::BankOptionData> BankOptionView::BankOptionData() const {
  return Data() ? Data()->BankOptionData : Ref<bank::BankOptionData>();
}

void BankOptionView::Awake() {
  _buyButton->ClickedEvent += {this, &BankOptionView::BuyButtonClickHandler};
  _faqButton->ClickedEvent += {this, &BankOptionView::FaqButtonClickHandler};
}

bool BankOptionView::ShowFaqButton() const { return Data()->BankOptionData->NeedShowFaqButton(); }

bool BankOptionView::ShowTitle() const { return Data()->BankOptionData->NeedShowTitle(); }

void BankOptionView::StartListenEvents(const Ref<BankOptionViewArgs>& args) {
  using bank::BankOptionData;
  const auto& option = args->BankOptionData;
  ListenToData(option, &BankOptionData::IsProcessingChangedEvent,
               {this, &BankOptionView::HandleProcessingChanged});
  ListenToData(option, &BankOptionData::RewardsChangedEvent, {this, &BankOptionView::ShowRewards});
  ListenToData(option, &BankOptionData::ResourceProfitChangedEvent, {this, &BankOptionView::ShowProfit});
  ListenToData(option, &BankOptionData::StickerIdChangedEvent, {this, &BankOptionView::ShowSticker});
}

void BankOptionView::HandleDataChanged() {
  // Stands before the check for data, because the ad part must also hear that there is no option
  // in order to end its offer and hide.
  if (_adPlacementView) {
    _adPlacementView->Init(BankOptionData());
  }
  if (!Data()) {
    return;
  }
  const auto& option = *Data()->BankOptionData;
  const auto showTurn = [&](const Authored<SceneObject>& part, const std::vector<std::string>& looks) {
    if (part && !looks.empty()) {
      // The id picks the look, so an option gets the same one at each drawing: with three looks,
      // id 7 takes index 1.
      part->GetRect().SetLook(looks[option.OptionId() % looks.size()]);
    }
  };
  showTurn(_ground, *_groundLooks);
  showTurn(_frame, *_frameLooks);
  _bgGameRawImage->SetAssetId(option.BankBgAssetId);
  _faqButton->GetObject().SetActive(ShowFaqButton());
  ShowPrice();
  _backtimeView->GetObject().SetActive(static_cast<bool>(option.Backtime));
  _backtimeView->SetBackTime(option.Backtime);
  _optionTitle->GetObject().SetActive(ShowTitle());
  _optionTitle->SetText(option.PurchaseTitle);
  ShowStars();
  ShowProfit();
  ShowRewards();
  ShowSticker();
  _vipPointsView->SetPoints(option.VipPointsInteger());
}

void BankOptionView::ShowPrice() {
  const auto& option = *Data()->BankOptionData;
  // An ad pays for it.
  _buyButton->GetObject().SetActive(!option.IsAdOption());
  // A price in real money goes before one in game money. Only the latter has an icon, and an
  // option with neither gets an empty label.
  const bool isRealMoney = option.ExtPrice.ExtPriceValue > 0;
  const bool isGameMoney = !isRealMoney && option.Price;
  _buyButtonIcon->GetObject().SetActive(isGameMoney);
  if (isGameMoney) {
    _buyButtonIcon->SetAssetId(IconOf(option.Price->Type()));
    _buyButtonText->SetText(ToText(option.Price->Value(), {}, CultureInfo::Invariant()));
  } else {
    _buyButtonText->SetText(isRealMoney ? option.ExtPrice.ExtPriceString : "");
  }
}

void BankOptionView::ShowStars() {
  const int32_t count = Data()->BankOptionData->StarsNum;
  _starsContainer->SetActive(count > 0);
  int32_t number = 0;
  // Turns on as many children as there are stars: for 3 out of five, numbers 0 to 2 pass and the
  // other two are turned off. A count above the number of children turns them all on.
  for (const auto& star : _starsContainer->Children()) {
    star->SetActive(number++ < count);
  }
}

void BankOptionView::ShowProfit() {
  const auto& profit = Data()->BankOptionData->ResourceProfit();
  size_t shown = 0;
  // A missing profit is treated as an empty sum, so the old lines and the container are hidden
  // below.
  for (const Money::Part& part : profit ? Money::FromResourceSet(profit->amount()) : Money()) {
    // Lines are kept and used again, and one is made only when those at hand have run out. After a
    // drawing with three resources, one with two fills the first two lines and hides the third.
    if (shown == _profits.size()) {
      _profits.push_back(_resourceProfitTemplate.Make(_profitContainer.Get()));
    }
    const auto& line = _profits[shown++];
    line->GetObject().SetActive(true);
    line->SetProfit(part, ResourceSetExt::GetValue(profit->bonus(), ToResource(part.Type)));
  }
  for (size_t i = shown; i < _profits.size(); ++i) {
    _profits[i]->GetObject().SetActive(false);
  }
  _profitContainer->SetActive(shown > 0);
}

void BankOptionView::ShowRewards() {
  const auto& told = Data()->BankOptionData->OptionRewards();
  const bool hasRewards = told && !told->rewards().empty();
  _rewardsRender->GetObject().SetActive(hasRewards);
  // The renderer gets new rewards only if there are some; otherwise it is merely hidden.
  if (hasRewards) {
    _rewardsRender->SetRewards(RewardInfoExt::ToRewardDataArray(told->rewards())).Render();
  }
}

void BankOptionView::ShowSticker() {
  const uint32_t id = Data()->BankOptionData->StickerId();
  // An id of 0 skips the lookup. That, or an id without a row, hides the marker and empties its
  // picture.
  const auto sticker =
      id ? DictExt::GetOptionStickerDic(Game::Instance()->Get<IDictProvider>()->D(), id) : nullptr;
  _markerView->GetObject().SetActive(static_cast<bool>(sticker));
  _markerView->SetAssetId(sticker ? OptionStickerDicExt::GetBadgeAssetId(*sticker) : "");
}

void BankOptionView::HandleProcessingChanged() {
  const auto& option = *Data()->BankOptionData;
  Debug::Log("BankOptionView: is proccesing changed for option: {0} - {1}", option.OptionId(),
             option.IsProcessing());
  // Only noted here. The button is set in CommitProperties, where several changes since the last
  // commit are settled at once by the latest state.
  _isProcessingChanged = true;
  InvalidateProperties();
}

void BankOptionView::CommitProperties() {
  AbstractDataRenderer::CommitProperties();
  // The exchange clears the flag as it reads it, so a commit for some other reason leaves the
  // button alone.
  if (std::exchange(_isProcessingChanged, false)) {
    const auto option = BankOptionData();
    // Can be pressed only with an option that isn't being processed and has a price, in real or in
    // game money.
    _buyButton->SetInteractable(option && !option->IsProcessing() &&
                                (option->ExtPrice.ExtPriceValue > 0 || option->Price));
  }
}

COMPONENT(BankOptionResourceProfitView);
COMPONENT(VipPointsView);
COMPONENT(BankOptionView);
