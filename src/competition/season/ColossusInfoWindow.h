/*
 * Declares the colossus window, its arguments, two of its tab pages and the mediators that drive
 * them. The window itself decides nothing: it offers setters and buttons, and
 * ColossusInfoViewMediator chooses what they show from the model. The rating and description pages
 * use the same model and controller as the window, while the treasury page has its own pair. Init
 * covers what stays the same for a colossus, and the Show methods can be called again at each
 * change.
 */
#pragma once

#include "competition/ratings/RatingView.h"
#include "competition/season/ColossusInfo.h"
#include "competition/season/ColossusTreasuryView.h"
#include "engine/ui/Text.h"
#include "session/managers/ClansManager.h"
#include "ui/tabs/TabPages.h"
#include "ui/windows/ClosableBaseWindow.h"

class AbstractBacktimeView;
class GameAssetViewRawImage;
class IndexButtonBasic;

class ColossusInfoWindowArgs final : public BaseWindowArgs {
 public:
  // Used both as the ids of the pages and as those of the tabs; the plain enum converts to the
  // number by itself.
  enum Tab : uint32_t { RATING = 0, DESCRIPTION = 1, TREASURY = 2 };

  explicit ColossusInfoWindowArgs(Ref<ColossusBattleData> battle) : Battle(std::move(battle)) {}

  const Ref<ColossusBattleData> Battle;
  // Can be changed after construction, before the window is shown; OnShow reads it once.
  Tab TabToOpen = RATING;
};

/// Who he is, and what a fight for him is worth.
class ColossusDescription final : public Component {
 public:
  // Needs both the colossus, for his title and description, and the dictionaries, from which the
  // rewards are worked out.
  void Init(const protocol::dic::ColossusDic& colossus, const Dicts& dicts);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _conquestPoints{"_conquestPoints"};
  Authored<Text> _winColossusShards{"_winColossusShards"};
  Authored<Text> _loseColossusShards{"_loseColossusShards"};
};

class ColossusRatingViewMediator final
    : public TabMediator<ColossusInfoModel, ColossusInfoEvents, ColossusInfoController, ClansRanking> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClansRanking>& view) override;
  // Runs at setup and again whenever a rating arrives, so it must cope with there being none.
  void ShowRating();
  void HandleRowClicked(const Ref<ClanInRatingListElementArgs>& row);
};

class ColossusDescriptionViewMediator final
    : public TabMediator<ColossusInfoModel, ColossusInfoEvents, ColossusInfoController, ColossusDescription> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ColossusDescription>& view) override;
};

/// A colossus: the battle for him, his rating and his treasury.
class ColossusInfoWindow final : public ClosableBaseWindow<ColossusInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/WorldAxis/ColossusInfoWindow";

  /// What the player may do, of which there is one thing at a time.
  enum class Action { NONE, CREATE_CLAN, JOIN_SQUAD, ATTACK };

  // For title and picture, which depend on the dictionary row alone.
  void Init(const protocol::dic::ColossusDic& colossus);
  // Called at setup and on each change of the schedule. A battle that isn't valid is allowed and
  // shown as neutral.
  void ShowStatus(const ColossusBattleData& battle);
  // Replaces the earlier choice completely, so nothing has to be hidden beforehand.
  void ShowAction(Action action);
  /// What a fight for him is called.
  void SetAttackLabel(const std::string& text) { _attackLabel->SetText(text); }
  /// "" for who has no squad.
  void ShowSquad(const std::string& squad, const std::string& dollClass);

  // Returned with its own type and not as a plain Button, because the mediator also sets its
  // price.
  ButtonWithCost& AttackButton() const { return *_attackButton; }
  Button& JoinSquadButton() const { return *_joinSquadButton; }
  Button& CreateClanButton() const { return *_createClanButton; }
  // This one and ClassButton open the same clan window, each on a tab of its own.
  IndexButtonBasic& SquadButton() const { return *_squadButton; }
  IndexButtonBasic& ClassButton() const { return *_classButton; }

 private:
  void OnShow(ColossusInfoWindowArgs& args) override;

  Authored<Text> _title{"_title"};
  Authored<GameAssetViewRawImage> _bigAvatar{"_bigAvatar"};
  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<ClansRanking> _ratingTable{"_ratingTable"};
  Authored<ColossusDescription> _colossusDescription{"_colossusDescription"};
  Authored<ColossusTreasuryView> _treasuryTab{"_treasuryTab"};
  Authored<Text> _battleStatus{"_battleStatus"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Text> _partyRow{"_partyRow"};
  Authored<Text> _classRow{"_classRow"};
  Authored<ButtonWithCost> _attackButton{"_attackButton"};
  Authored<Text> _attackLabel{"_attackLabel"};
  Authored<Button> _joinSquadButton{"_joinSquadButton"};
  Authored<Button> _createClanButton{"_createClanButton"};
  Authored<IndexButtonBasic> _squadButton{"_squadButton"};
  Authored<IndexButtonBasic> _classButton{"_classButton"};
};

/// The battle, and how the player takes part in it.
class ColossusInfoViewMediator final
    : public AbstractCozyViewMediator<ColossusInfoModel, ColossusInfoEvents, ColossusInfoController,
                                      ColossusInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ColossusInfoWindow>& view) override;
  // Redraws the status and then everything ShowParty does.
  void HandleScheduleChanged();
  // Handles party and clan changes alike, taking nothing from the event and reading the models
  // afresh.
  void ShowParty();
  void Attack();
  // Takes the tab so that one handler can serve the squad, class and join buttons.
  void OpenClan(ClansManager::Tab tab);
};
