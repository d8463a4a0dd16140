#pragma once

#include "clans/golem/GolemModel.h"
#include "clans/wars/ClanWarsController.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "ui/lists/TitleWithLevel.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/price/Price.h"

enum class WarStatusState {
  UNKNOWN_STATE,
  ALL_ENABLED,
  /// Also how soon the war may begin at the earliest.
  ADD_BOTTOM_ANNOTATION,
  COMBAT,
  /// There is nothing to do.
  HIDE_ALL,
};

/// The war of the player's clan, beside the golem of either side.
class WarStatusView final : public ComponentWithStates<WarStatusState> {
 public:
  using State = WarStatusState;

  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  Text& Title() const { return *_title; }
  Text& StatusAnnotation() const { return *_statusAnnotation; }
  Text& BottomAnnotation() const { return *_bottomAnnotation; }
  /// Its price the clan's treasury pays.
  ButtonWithCost& ActionButton() const { return *_actionButton; }
  Button& CombatButton() const { return *_combatButton; }

  void SetStatusKey(std::string_view key);
  void SetActionButtonKey(std::string_view key);
  void SetDefendersAndAttackers(uint32_t defenders, uint32_t attackers);

 private:
  Authored<Text> _statusTitle{"_statusTitle"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<Text> _title{"_title"};
  Authored<Text> _statusAnnotation{"_statusAnnotation"};
  Authored<ButtonWithCost> _actionButton{"_actionButton"};
  Authored<Button> _combatButton{"_combatButton"};
  Authored<Text> _defenders{"_defenders"};
  Authored<Text> _attackers{"_attackers"};
  Authored<Text> _bottomAnnotation{"_bottomAnnotation"};
};

enum class TruceStatusState {
  UNKNOWN_STATE,
  /// The own golem.
  ALL_ENABLED,
  /// There can be no war.
  ALL_DISABLED,
  /// Not yet: the other clan is protected.
  BASE_INFO,
  /// War can be declared.
  COMBAT,
};

/// The own golem's shield, or whether another one can be attacked.
class TruceStatusView final : public ComponentWithStates<TruceStatusState> {
 public:
  using State = TruceStatusState;

  Text& StatusTitle() const { return *_statusTitle; }
  Text& Title() const { return *_title; }
  // What they cost the clan's treasury pays.
  ButtonWithCost& ShieldButton() const { return *_shieldButton; }
  ButtonWithCost& WarButton() const { return *_warButton; }
  /// What either clan puts at stake.
  ::Price& Price() const { return *_price; }

  /// Hides what only some cases show.
  void PrepareView();
  void SetHonor(int32_t honor);
  void SetStatusDescriptionKey(std::string_view key);
  void SetStatusAnnotationKey(std::string_view key);
  void SetStatusAnnotationText(const std::string& text);
  void SetBacktime(const Ref<BackTime>& backtime);

  void Awake() override;

 private:
  void HandleCurrentStateChanged(State fromState, State toState) override;

  Authored<Text> _statusTitle{"_statusTitle"};
  Authored<Text> _statusDescription{"_statusDescription"};
  Authored<Text> _title{"_title"};
  Authored<Text> _statusAnnotation{"_statusAnnotation"};
  Authored<ButtonWithCost> _shieldButton{"_shieldButton"};
  Authored<ButtonWithCost> _warButton{"_warButton"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<::Price> _price{"_price"};
  Authored<Text> _honor{"_honor"};
  Authored<GameRawImage> _honorIcon{"_honorIcon"};
  Authored<SceneObject> _backtimeGroup{"_backtimeGroup"};
};

class WarStatusWindowArgs final : public BaseWindowArgs {
 public:
  explicit WarStatusWindowArgs(Ref<::GolemModel> golem) : GolemModel(std::move(golem)) {}

  const Ref<::GolemModel> GolemModel;
};

/// How things stand between the player's clan and that of a golem, and what its head can do about it.
class WarStatusWindow final : public ClosableBaseWindow<WarStatusWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Golem/WarStatusWindow";

  static void Show(const Ref<GolemModel>& golem);

  TitleWithLevel& TitleGroup() const { return *_titleGroup; }
  ::TruceStatusView& TruceStatusView() const { return *_truceStatusView; }
  ::WarStatusView& WarStatusView() const { return *_warStatusView; }
  /// One of the two.
  void ShowWar(bool isWar);
  void ShowShield(bool hasShield) { _bubble->SetActive(hasShield); }

 private:
  using ClosableBaseWindow::OnShow;
  void OnShow(WarStatusWindowArgs& args) override;

  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<TitleWithLevel> _titleGroup{"_titleGroup"};
  Authored<::TruceStatusView> _truceStatusView{"_truceStatusView"};
  Authored<::WarStatusView> _warStatusView{"_warStatusView"};
  /// Around the golem.
  Authored<SceneObject> _bubble{"_bubble"};
};

/// Has the window filled anew whenever the war, the season or the golem has changed.
class WarStatusViewMasterMediator final
    : public AbstractCozyViewMediator<ClanWarsModel, ClanWarsEvents, ClanWarsController, WarStatusWindow> {
 public:
  WarStatusViewMasterMediator(Ref<ClanWarsModel> model, Ref<ClanWarsEvents> events,
                              Ref<ClanWarsController> controller, Ref<GolemModel> golem);
  ~WarStatusViewMasterMediator() override;

 private:
  void SetupView(const Ref<WarStatusWindow>& view) override;
  void ResetView(const Ref<WarStatusWindow>& view) override;
  void UpdateState();
  void HandleCombat();

  const Ref<GolemModel> _golem;
  Ref<Object> _currentMediator;
};
