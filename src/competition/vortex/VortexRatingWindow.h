/*
 * Declares the vortex window together with the views and mediators of its vortex, prize and rules
 * tabs; the other two tabs have headers of their own. A view only gives access to its parts, while
 * its mediator fills them from the model and listens to them. The window holds the five views and
 * joins them to one controller when it is shown.
 */
#pragma once

#include "competition/vortex/GreatOnesView.h"
#include "competition/vortex/VoteRewardsView.h"
#include "ui/windows/ClosableBaseWindow.h"

// Named only, because the views return references. Whoever uses such a part includes its header
// himself.
class ButtonWithCost;
class GenericFilterView;
class PrizeList;

/// The way into the vortex.
class VortexView final : public Component {
 public:
  ButtonWithCost& InVortexButton() const { return *_inVortexButton; }

 private:
  Authored<ButtonWithCost> _inVortexButton{"_inVortexButton"};
};

/// What the great ones win, by the time for which they have been great.
class GreatPrizesView final : public Component {
 public:
  PrizeList& Prizes() const { return *_prizes; }
  GenericFilterView& FilterView() const { return *_filterView; }
  ButtonWithCost& InVortexButton() const { return *_inVortexButton; }

 private:
  Authored<PrizeList> _prizes{"_prizes"};
  Authored<GenericFilterView> _filterView{"_filterView"};
  Authored<ButtonWithCost> _inVortexButton{"_inVortexButton"};
};

namespace vortex {
class RulesView final : public Component {};
}  // namespace vortex

// Fixes the model, events and controller that OnShow creates, so that a mediator names just its
// view.
template <class View>
using VortexTabMediator = TabMediator<VortexRatingModel, VortexRatingEvents, VortexRatingController, View>;

class VortexViewMediator final : public VortexTabMediator<VortexView> {
 public:
  using VortexTabMediator<VortexView>::VortexTabMediator;

 private:
  void SetupView(const Ref<VortexView>& view) override;
};

// Its prizes are static data, so it neither waits for the top nor listens to the model's events.
class GreatPrizesViewMediator final : public VortexTabMediator<GreatPrizesView> {
 public:
  using VortexTabMediator<GreatPrizesView>::VortexTabMediator;

 private:
  void SetupView(const Ref<GreatPrizesView>& view) override;
  void ShowPrizes();
};

class RulesViewMediator final : public VortexTabMediator<vortex::RulesView> {
 public:
  using VortexTabMediator<vortex::RulesView>::VortexTabMediator;

 private:
  // The rules tab takes nothing from the model and has nothing to listen to.
  void SetupView(const Ref<vortex::RulesView>&) override {}
};

// Empty, as the window gets its user from UserManager.
class VortexWindowArgs final : public BaseWindowArgs {};

/// All about the vortex: the way in, its great ones with their prizes, and the player's own gift.
class VortexRatingWindow final : public ClosableBaseWindow<VortexWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Vortex/VortexRatingWindow";

 private:
  // Joins a page to its item on the tab bar.
  enum Tab : uint32_t { VORTEX, GREAT_ONES, GREAT_PRIZES, VOTE_REWARDS, RULES };

  void OnShow(VortexWindowArgs& args) override;
  void ShowRating();

  Authored<TabBar> _tabBarView{"_tabBarView"};
  Authored<VortexView> _vortexTab{"_vortexTab"};
  Authored<GreatOnesView> _greatOnesTab{"_greatOnesTab"};
  Authored<GreatPrizesView> _greatPrizesTab{"_greatPrizesTab"};
  Authored<VoteRewardsView> _voteRewardsTab{"_voteRewardsTab"};
  Authored<vortex::RulesView> _rulesTab{"_rulesTab"};
  // Leads to the user rating of the GREAT kind.
  Authored<Button> _inRatingButton{"_inRatingButton"};
};
