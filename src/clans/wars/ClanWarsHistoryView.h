/*
 * The parts of the war history tab: a row, the scrolling list of such rows, the box for the chosen
 * war, the view that holds them and the mediator that drives them. The components only display
 * what they are given and hand out their buttons; decisions on what is visible and what a click
 * does lie with the mediator. Row arguments are shared between model, list and mediator, which is
 * how a selection mark set in one place is seen by the others.
 */
#pragma once

#include "clans/wars/ClanWarsHistory.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"
#include "views/rows/TitleIconValueBackground.h"

class IPriceView;

class ClanWarHistoryListElement final : public SelectableListElement<ClanWarHistoryListElementArgs> {
  void ApplyArgs() override;

  Authored<GameImage> _result{"_result"};
  Authored<Text> _resultTitle{"_resultTitle"};
  Authored<Text> _myClan{"_myClan"};
  Authored<Text> _enemyClan{"_enemyClan"};
};

class ClanWarsHistoryScrollView final : public ScrollDynamicBase<RowViewsHolder<ClanWarHistoryListElement>> {
};

/// The chosen war.
class ClanWarsHistoryInfoBox final : public Component {
 public:
  // The titles and the honour icon are the same for every war, so they are set once, before the
  // first UpdateHistory.
  void Init(const std::string& honorAssetId);
  void UpdateHistory(const ClanWarHistoryListElementArgs& war);
  // Handed out because the mediator both listens to it and decides whether it is visible;
  // UpdateHistory doesn't touch it.
  Button& WarButton() const { return *_warButton; }

 private:
  Authored<GameImage> _result{"_result"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<IPriceView> _balance{"_balance"};
  Authored<SceneObject> _balanceRow{"_balanceRow"};
  Authored<TitleIconValueBackground> _enemyHonor{"_enemyHonor"};
  Authored<TitleIconValueBackground> _honorDelta{"_honorDelta"};
  Authored<Text> _zigguratLevel{"_zigguratLevel"};
  /// Why there can't be another war.
  Authored<Text> _refusal{"_refusal"};
  Authored<Button> _warButton{"_warButton"};
};

// UNKNOWN_STATE holds from setup until the first answer; that answer then leads to COMMON with at
// least one war, or to NO_HISTORY.
enum class ClanWarsHistoryState { UNKNOWN_STATE = 0, COMMON = 1, NO_HISTORY = 2 };

class ClanWarsHistoryView final : public ComponentWithStates<ClanWarsHistoryState> {
 public:
  ClanWarsHistoryScrollView& List() const { return *_list; }
  ClanWarsHistoryInfoBox& InfoBox() const { return *_infoBox; }
  Button& InfoButton() const { return *_infoButton; }
  Button& MembersButton() const { return *_membersButton; }

 private:
  Authored<ClanWarsHistoryScrollView> _list{"_list"};
  Authored<ClanWarsHistoryInfoBox> _infoBox{"_infoBox"};
  Authored<Button> _infoButton{"_infoButton"};
  Authored<Button> _membersButton{"_membersButton"};
};

class ClanWarsHistoryViewMediator final : public TabMediator<ClanWarsHistoryModel, ClanWarsHistoryEvents,
                                                             ClanWarsHistoryController, ClanWarsHistoryView> {
 public:
  ClanWarsHistoryViewMediator(Ref<ClanWarsHistoryModel> model, Ref<ClanWarsHistoryEvents> events,
                              Ref<ClanWarsHistoryController> controller, std::string honorAssetId);

 private:
  void SetupView(const Ref<ClanWarsHistoryView>& view) override;
  void ShowFirst();
  void ShowNext();
  // An empty reference clears the selection but leaves the box's contents untouched.
  void SelectRow(const Ref<ClanWarHistoryListElementArgs>& war);
  void ShowWar();
  void DeclareWar();
  void ShowEnemy();
  void ShowEnemysMembers();

  // Kept from construction, because the box that needs it comes only with SetupView.
  std::string _honorAssetId;
  // Empty until a first page with wars arrives, so each use checks it.
  Ref<ClanWarHistoryListElementArgs> _selected;
};
