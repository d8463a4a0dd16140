/*
 * Shows the player's rating figures and the gifts he can offer to his voters. HandleTop runs at
 * setup and after each answer with the top: it rebuilds the gifts, listens to them, marks the
 * assigned one and restores the selection. The assigned mark follows the service, while the
 * selection is a local choice until SetGift sends it; the answer then returns as
 * GreatSetAssignedEvent and moves the mark.
 */
#include "competition/vortex/VoteRewardsView.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/rewards/RewardInfoExt.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/user/UserManager.h"
#include "views/price/Price.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(GiftListElement);
COMPONENT(VoteRewardsView);

void GiftListElement::Awake() {
  Listen(_button, &Button::ClickedEvent, {this, &GiftListElement::HandleClicked});
}

void GiftListElement::Init(const protocol::dic::GreatRewardSets& set, const Ref<Payer>& payer) {
  _setId = set.great_set_id();
  const bool hasRewards = !set.rewards().empty();
  // Just one of the two titles is on, and the text below goes to that one.
  _backupTitle->GetObject().SetActive(!hasRewards);
  _title->GetObject().SetActive(hasRewards);
  _rewardsView->GetObject().SetActive(hasRewards);
  _price->GetObject().SetActive(hasRewards);
  (hasRewards ? _title : _backupTitle)->SetText(set.title());
  if (hasRewards) {
    _rewardsView->SetRewards(RewardInfoExt::ToRewardDataArray(set.rewards())).Render();
    _price->Init(payer, Money::FromResourceSet(set.price()));
  }
}

void VoteRewardsView::UpdateRatings(const protocol::rating::ProtoGetGreatTopAns& top) {
  using StringUtils::GetNumberStringWithSpaces;
  _vortexRating->SetText(GetNumberStringWithSpaces(top.victory_points()));
  _likesRating->SetText(GetNumberStringWithSpaces(top.rating_value()));
  _giftsSent->SetText(GetNumberStringWithSpaces(top.gifts_sent()));
  _totalRating->SetText(GetNumberStringWithSpaces(top.total_rating_value()));
}

const std::vector<Ref<GiftListElement>>& VoteRewardsView::UpdateRewardSets(const Sets& sets,
                                                                           const Ref<Payer>& payer) {
  // The exchange empties _gifts first, so the list doesn't hold elements that are being destroyed.
  for (const auto& gift : std::exchange(_gifts, {})) {
    gift->GetObject().Destroy();
  }
  for (const auto& set : sets) {
    _gifts.push_back(_giftListElementTemplate.Make(_content.Get()));
    _gifts.back()->Init(*set, payer);
  }
  return _gifts;
}

void VoteRewardsView::SetIsLoaded(bool isLoaded) {
  _loaded->SetActive(isLoaded);
  _awaiting->SetActive(!isLoaded);
}

void VoteRewardsViewMediator::SetupView(const Ref<VoteRewardsView>& view) {
  using Mediator = VoteRewardsViewMediator;
  Listen(Events(), &VortexRatingEvents::GreatTopRequestedEvent, {this, &Mediator::HandleTop});
  Listen(Events(), &VortexRatingEvents::GreatSetAssignedEvent, {this, &Mediator::AssignGreatSet});
  Listen(view->SetGiftButton(), &Button::ClickedEvent, {this, &Mediator::SetGift});
  // Forgets a choice made on an earlier view. It has to happen before HandleTop, which would
  // select that gift again.
  _selectedSet = 0;
  // The top may have come before this tab was set up, and then no event would follow. Without a
  // top this shows the waiting state.
  HandleTop();
}

void VoteRewardsViewMediator::HandleTop() {
  const auto& top = Model()->GreatTop();
  View()->SetIsLoaded(static_cast<bool>(top));
  if (!top) {
    return;
  }
  View()->UpdateRatings(*top);
  VoteRewardsView::Sets sets;
  for (const auto& set : Model()->Dict()->great_reward_sets()) {
    sets.push_back(PartOf(Model()->Dict(), set));
  }
  // Sets with the same sort_order stay in the order of the static data.
  std::ranges::stable_sort(sets, {}, [](const auto& set) { return set->sort_order(); });
  const auto& gifts = View()->UpdateRewardSets(sets, Game::Instance()->Get<UserManager>()->Payer());
  for (const auto& gift : gifts) {
    // The elements are new after each rebuild, so the former listeners don't cover them.
    Listen(gift, &GiftListElement::GiftListElementClickedEvent, {this, &VoteRewardsViewMediator::SelectGift});
  }
  AssignGreatSet(top->great_set_id());
  // After a lost line a second press on the button means the same gift.
  const uint32_t wanted = _selectedSet ? _selectedSet : top->great_set_id();
  // With gifts 3, 5 and 8, no selection and 5 assigned, 5 is selected. If 8 was selected before
  // the rebuild, it stays 8. With neither, 0 is sought and not found, so 3 is taken.
  const auto found = std::ranges::find(gifts, wanted, &GiftListElement::SetId);
  if (!gifts.empty()) {
    // Whoever has never chosen begins with the first one.
    SelectGift(found == gifts.end() ? *gifts.front() : **found);
  }
}

// An id that fits no gift leaves them all idle. Before the gifts are built there is nothing to
// mark.
void VoteRewardsViewMediator::AssignGreatSet(uint32_t greatSetId) {
  for (const auto& gift : View()->Gifts()) {
    gift->SetAssigned(gift->SetId() == greatSetId);
  }
}

void VoteRewardsViewMediator::SelectGift(GiftListElement& gift) {
  _selectedSet = gift.SetId();
  for (const auto& each : View()->Gifts()) {
    // Compared by address, so the mark moves to the very element that was given.
    each->SetSelected(each.Get() == &gift);
  }
}

void VoteRewardsViewMediator::SetGift() {
  // Zero means that no gift has been selected, as when the list is empty.
  if (_selectedSet != 0) {
    Controller()->SetGreatSetId(_selectedSet);
  }
}
