/*
 * Shows one medal with a row of its ranks and the details of the selected rank, and starts the
 * purchase of the next one. The window holds the widgets; the mediator, made in OnShow, fills
 * them. SetupView draws the rank cards, and from then on clicks and medal events lead through
 * SelectRank or RenderCurrentMedal, which redraw the large view from _selectedRank, _medalData and
 * _priceCoeff. A purchase goes from HandleBuy through the confirmation window to Buy, and its
 * result comes back as an event.
 */
#include "items/medals/MedalInfoWindow.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "items/medals/ConfirmBuyMedalWindow.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/discounts/DiscountsController.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/MedalsManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"
#include "views/info/CollectionRowHelper.h"
#include "views/medals/RankLooks.h"

using GameLocalization::GetValue;
using protocol::consts::MEDALS;

namespace {

std::string FormatDuration(float seconds) {
  return GetValue("APRS/DURATION") + " " + TimeUtils::Format(seconds);
}

// The medal is taken by value so that the coroutine holds its own reference across the wait,
// whatever becomes of the windows meanwhile.
Task<> Buy(Ref<MedalData> medal) {
  // Whether it was bought is told by the medals' events.
  const bool isBought = co_await Game::Instance()->Get<MedalsManager>()->Controller()->BuyMedal(medal);
  static_cast<void>(isBought);
}

}  // namespace

void MedalInfoWindow::Awake() {
  WindowWhitCloseButton::Awake();
  _medalView->SetMode(InteractiveBehavior::NonInteractable);
}

void MedalInfoWindow::OnShow(MedalInfoWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<MedalInfoViewMediator>(this, controller->Model(), controller->Events(), controller));
}

void MedalInfoWindow::SetDescription(const std::string& text) {
  _descriptionLabel->SetText(text);
  _descriptionLabel->GetObject().SetActive(!text.empty());
}

void MedalInfoWindow::SetBackground(uint32_t rank) { _background->GetRect().SetLook(GroundOfRank(rank)); }

std::vector<Ref<MedalViewSelectable>> MedalInfoWindow::DrawMedals(const Ref<MedalData>& medal,
                                                                  uint32_t lastRank) {
  std::vector<Ref<MedalViewSelectable>> views;
  for (const auto& [rank, wrapper] : medal->MedalDicGroup()->MedalsByRank()) {
    // Stopping here relies on the ranks coming in ascending order.
    if (rank > lastRank) {
      break;
    }
    const auto view = _medalViewTemplate.Make(_medalsContainer.Get());
    const auto card = view->MedalView();
    const bool isHeld = medal->IsMedalAchieved(rank);
    // A rank not held gets an empty reference, so its card has just the dictionary entry set next
    // and none of the player's data.
    card->SetMedalData(isHeld ? medal : Ref<MedalData>());
    card->SetData(wrapper);
    card->SetAchieved(isHeld);
    views.push_back(view);
  }
  return views;
}

void MedalInfoViewMediator::SetupView(const Ref<MedalInfoWindow>& view) {
  Listen(Events(), &MedalsEvents::MedalChangedEvent, {this, &MedalInfoViewMediator::HandleChanged});
  Listen(Events(), &MedalsEvents::MedalRemovedEvent, {this, &MedalInfoViewMediator::HandleRemoved});
  Listen(view->BuyButton(), &Button::ClickedEvent, {this, &MedalInfoViewMediator::HandleBuy});
  const auto discounts = Game::Instance()->Get<DiscountsManager>();
  // This has to be known before SelectRank below, whose drawing decides on the sale marks.
  _priceCoeff = discounts->DiscountsProvider()->TryGetDiscountCoeff(MEDALS);
  if (const auto controller = discounts->Controller()) {
    Listen(controller->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &MedalInfoViewMediator::HandleDiscounts});
  }

  const auto& args = *view->WindowArgs();
  _medalData = args.MedalData;
  view->GroupLabel().SetText(_medalData->MedalDicGroup()->HasRanks() ? GetValue("MEDALS/MULTI_CHAIN_LABEL")
                                                                     : "");
  _medalViews = view->DrawMedals(_medalData, LastShownRank());
  for (const auto& medal : _medalViews) {
    medal->SelectEvent += {this, &MedalInfoViewMediator::HandleSelected};
  }
  SelectRank(args.SelectRankId != 0 ? args.SelectRankId : _medalData->MedalDicGroup()->FirstRank());
}

/// Of what is sold one after the other, only the next one is seen.
uint32_t MedalInfoViewMediator::LastShownRank() const {
  const auto& group = *_medalData->MedalDicGroup();
  const auto dicts = Game::Instance()->Get<IDictProvider>()->D();
  const int32_t paidId = DictExt::GetIntParameter(dicts, "payment_medals_category_id");
  // With ranks 1 to 5 of which 1 and 2 are held, the loop returns 3, so 4 and 5 get no card. With
  // all held it falls through to the highest rank. The comparison is done in 64 bits so that a
  // negative parameter can't equal a large id.
  if (static_cast<int64_t>(group.CategoryId()) == paidId) {
    for (const auto& [rank, medal] : group.MedalsByRank()) {
      if (!_medalData->IsMedalAchieved(rank)) {
        return rank;
      }
    }
  }
  return group.MaxRank();
}

void MedalInfoViewMediator::HandleSelected(MedalViewSelectable& view) {
  SelectRank(_medalData->MedalDicGroup()->GetRank(view.MedalView()->Data()->Id()));
}

void MedalInfoViewMediator::SelectRank(uint32_t rank) {
  _selectedRank = rank;
  const auto medal = _medalData->MedalDicGroup()->GetMedalDicByRank(rank);
  for (const auto& view : _medalViews) {
    view->SetIsSelected(view->MedalView()->Data() == medal);
  }
  RenderCurrentMedal();
}

void MedalInfoViewMediator::HandleDiscounts() {
  _priceCoeff = Game::Instance()->Get<DiscountsManager>()->DiscountsProvider()->TryGetDiscountCoeff(MEDALS);
  RenderCurrentMedal();
}

void MedalInfoViewMediator::RenderCurrentMedal() {
  const auto& group = *_medalData->MedalDicGroup();
  const auto medal = group.GetMedalDicByRank(_selectedRank);
  const auto row = medal ? medal->Data() : nullptr;
  // A rank without an entry or row leaves the large view as it was.
  if (!row) {
    return;
  }
  MedalInfoWindow& view = *View();
  view.MedalView().SetMedalData(_medalData);
  view.MedalView().SetData(medal);
  view.MedalView().SetAchieved(_medalData->IsMedalAchieved(_selectedRank));
  view.Title().SetText(MedalDicExt::GetTitle(*row));
  view.SetDescription(
      StringExt::Replacer(GetValue("MEDAL_DESCRIPTION_TEMPLATE"),
                          {{"medal_desc", MedalDicExt::GetDescription(*row)},
                           {"type_title", MedalTypeDicExt::GetTitle(*group.MedalTypeDic())},
                           {"category_title", MedalCategoryDicExt::GetTitle(*group.MedalCategoryDic())}}));
  // A medal without ranks takes the background of rank 1, whichever number is selected.
  view.SetBackground(group.HasRanks() ? _selectedRank : 1);

  const auto requirements =
      Make<RequirementsInfoProvider>(Model()->User(), Model()->LoggedUser(), row->restrictions());
  requirements->RestrictionsTitle = GetValue("REQUIREMENTS_FOR_OBTAINING");
  view.RequirementsView().SetData(requirements);
  view.RewardsRender().SetRewards(RewardInfoExt::ToRewardDataArray(row->rewards())).Render();

  const bool isNext = _medalData->NextRank() == _selectedRank;
  const bool costsSomething = !ResourceSetExt::IsZero(row->price());
  // The button needs all three: the selected rank is the next, it has a price, and the medals are
  // the player's own. So HandleBuy, which asks about the next rank, asks about the one on display.
  const bool isOnOffer = isNext && costsSomething && Model()->IsOwn();
  view.BuyButton().GetObject().SetActive(isOnOffer);
  if (isOnOffer) {
    // The price is that of the row as it stands; _priceCoeff goes into the sale marks and the
    // discount group.
    view.BuyButton().Price().Init(Game::Instance()->Get<UserManager>()->Payer(),
                                  Money::FromResourceSet(row->price()));
  }
  ShowDuration();
  CollectionRowHelper::RenderMedalCollectionRow(view.CollectionRow(), *medal);
  ShowSale(isNext, costsSomething);
}

void MedalInfoViewMediator::ShowDuration() {
  AbstractBacktimeView& label = View()->DurationLabel();
  const auto first = _medalData->FirstRankMedal()->Data();
  // The length is read from the first rank, whichever is selected, and is in milliseconds: 90000
  // becomes 90 seconds for FormatDuration. Time still left takes precedence over it, and with
  // neither the label is hidden.
  const uint64_t duration = first ? first->duration() : 0;
  const auto& left = _medalData->Backtime();
  label.GetObject().SetActive(duration || left);
  label.FormatBackTimeCallback = FormatDuration;
  label.SetBackTime(left);
  if (!left) {
    label.SetCustomStaticText(FormatDuration(TimeUtils::MsToSec(duration)));
  }
}

void MedalInfoViewMediator::ShowSale(bool isCurrentNext, bool costsSomething) {
  const bool isOnSale = _priceCoeff < 1 && Model()->IsOwn() && costsSomething;
  for (const auto& view : _medalViews) {
    const auto card = view->MedalView();
    // At most the next rank's card is marked; the others are cleared in the same pass, so the mark
    // moves on when the next rank changes.
    card->SetSaleEnabled(isOnSale && card->Data() == _medalData->NextMedal());
  }
  View()->MedalView().SetSaleEnabled(isOnSale && isCurrentNext);
  View()->DiscountGroup().GetObject().SetActive(isOnSale && isCurrentNext);
  if (isOnSale && isCurrentNext) {
    View()->DiscountGroup().Init(_priceCoeff, MEDALS);
  }
}

// RenderCurrentMedal redraws the large view but not the held state of the small cards, which was
// set in DrawMedals; this brings the card of one rank up to date.
void MedalInfoViewMediator::RefreshAchieved(uint32_t medalId) {
  for (const auto& view : _medalViews) {
    if (const auto card = view->MedalView(); card->Data()->Id() == medalId) {
      card->SetAchieved(_medalData->IsMedalAchieved(_medalData->MedalDicGroup()->GetRank(medalId)));
    }
  }
}

void MedalInfoViewMediator::HandleChanged(const Ref<MedalData>& medal, uint32_t medalId) {
  if (medal == _medalData) {
    CloseQuestion();
    // The selection jumps to the rank now held, even if the player was looking at another.
    SelectRank(_medalData->CurrentRank());
    RefreshAchieved(medalId);
  }
}

void MedalInfoViewMediator::HandleRemoved(uint32_t medalId) {
  const auto selected = _medalData->MedalDicGroup()->GetMedalDicByRank(_selectedRank);
  // The question closes for the loss of any rank of this medal, selected or not, because the next
  // rank may have changed with it.
  if (_medalData->MedalDicGroup()->GetMedalDicById(medalId)) {
    CloseQuestion();
  }
  if (selected && selected->Id() == medalId) {
    RefreshAchieved(medalId);
    RenderCurrentMedal();
  }
}

void MedalInfoViewMediator::HandleBuy() {
  if (Model()->BuyProcessCount > 0) {
    Debug::LogWarning("ShowBuyMedalConfirmation Skipped Reason BuyProcessRunning ProcessCount: {0}",
                      Model()->BuyProcessCount);
    return;
  }
  // The lambda captures nothing of the mediator, so a purchase once started doesn't depend on this
  // window staying open.
  _question = ConfirmBuyMedalWindow::Show(_medalData,
                                          [](const Ref<MedalData>& medal) { Routine::Start(Buy(medal)); });
}

void MedalInfoViewMediator::CloseQuestion() {
  // The field is emptied before the window closes, so a repeated call finds nothing; a question
  // that has gone already fails to lock.
  if (const auto question = std::exchange(_question, {}).Lock()) {
    question->Close(WindowCloseReason::unknown);
  }
}

COMPONENT(MedalInfoWindow);
