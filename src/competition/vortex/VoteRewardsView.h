/*
 * Declares the tab where the player picks the gift for his voters: an element for one gift, the
 * view with the ratings and the list, and the mediator between them and the controller. A press on
 * an element goes up to the mediator as an event, and the mediator sets the marks on all the
 * elements in return. The elements don't decide on their own whether they are selected or
 * assigned.
 */
#pragma once

#include "competition/vortex/VortexRatingController.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

class Button;
class Payer;
class Price;
class RewardsRender;
class Text;
namespace protocol::dic {
class GreatRewardSets;
}

enum class GiftListElementState { UNKNOWN_STATE, IDLE, ASSIGNED };

/// A gift that a great one may give to his voters.
class GiftListElement final : public ComponentWithStates<GiftListElementState> {
 public:
  // SetId gives 0 until this has run.
  void Init(const protocol::dic::GreatRewardSets& set, const Ref<Payer>& payer);
  uint32_t SetId() const { return _setId; }
  void SetAssigned(bool isAssigned) {
    SetCurrentState(isAssigned ? GiftListElementState::ASSIGNED : GiftListElementState::IDLE);
  }
  // Separate from the state, so that a gift can be assigned and selected at once.
  void SetSelected(bool isSelected) { _selectedImage->SetActive(isSelected); }

  // Carries the element itself, which spares the listener a search by id.
  Event<GiftListElement&> GiftListElementClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { GiftListElementClickedEvent(*this); }

  Authored<Text> _title{"_title"};
  /// In place of all else, if there is nothing to get.
  Authored<Text> _backupTitle{"_backupTitle"};
  Authored<RewardsRender> _rewardsView{"_rewardsView"};
  Authored<Price> _price{"_price"};
  Authored<Button> _button{"_button"};
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  uint32_t _setId = 0;
};

/// How the player stands among the great ones, and what his own voters get.
class VoteRewardsView final : public Component {
 public:
  using Sets = std::vector<Row<protocol::dic::GreatRewardSets>>;

  void UpdateRatings(const protocol::rating::ProtoGetGreatTopAns& top);
  /// In place of those before.
  const std::vector<Ref<GiftListElement>>& UpdateRewardSets(const Sets& sets, const Ref<Payer>& payer);
  // Empty until the first UpdateRewardSets, and replaced by each later one, so elements shouldn't
  // be kept across it.
  const std::vector<Ref<GiftListElement>>& Gifts() const { return _gifts; }
  Button& SetGiftButton() const { return *_setGiftButton; }
  // Leaves exactly one of _loaded and _awaiting switched on.
  void SetIsLoaded(bool isLoaded);

 private:
  Template<GiftListElement> _giftListElementTemplate{"_giftListElementTemplate"};
  Authored<Button> _setGiftButton{"_setGiftButton"};
  Authored<Text> _vortexRating{"_vortexRating"};
  Authored<Text> _likesRating{"_likesRating"};
  Authored<Text> _giftsSent{"_giftsSent"};
  Authored<Text> _totalRating{"_totalRating"};
  Authored<SceneObject> _content{"_content"};
  Authored<SceneObject> _loaded{"_loaded"};
  Authored<SceneObject> _awaiting{"_awaiting"};
  std::vector<Ref<GiftListElement>> _gifts;
};

class VoteRewardsViewMediator final
    : public TabMediator<VortexRatingModel, VortexRatingEvents, VortexRatingController, VoteRewardsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<VoteRewardsView>& view) override;
  void HandleTop();
  void AssignGreatSet(uint32_t greatSetId);
  void SelectGift(GiftListElement& gift);
  void SetGift();

  // The set chosen on the screen, 0 for none. An id outlasts the rebuilding of the list, which an
  // element wouldn't.
  uint32_t _selectedSet = 0;
};
