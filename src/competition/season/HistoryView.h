/*
 * Declares the page of past battles, from a single score line up to the whole view. A
 * BattleHistoryListElement serves twice, as a row of the list and as the head of BattleInfoView,
 * which sets a table of fighters for each squad below it. HistoryView holds the list, the filters
 * and the battle's details, and its state tells which of them is on show. The mediator moves it
 * between the states and keeps the chosen colossus.
 */
#pragma once

#include "competition/season/BattleHistory.h"
#include "engine/scene/AuthoredTable.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

// Named here only as arguments of templates or in references; code that calls their members has to
// include the full types, as the .cpp does.
class GameAssetViewRawImage;
class GameImage;
class Image;
class Sprite;
class Text;
class TextToolTip;

/// What both clans have of one kind of score, each in the colour of its sign.
class ValueIconTitleValue final : public Component {
 public:
  void SetIcon(const std::string& assetId);
  /// A long press on the icon tells it.
  void SetTitle(const std::string& title);
  // The first value is the winner's and the second the loser's, in keeping with the sides of the
  // row.
  void UpdateValues(int64_t value1, int64_t value2);

 private:
  static void Show(Text& text, int64_t value);

  Authored<Text> _value1{"_value1"};
  Authored<Text> _value2{"_value2"};
  Authored<GameImage> _icon{"_icon"};
  Authored<TextToolTip> _title{"_title"};
};

/// A battle that is over: the winner at the left, the loser at the right.
class BattleHistoryListElement final : public SelectableListElement<BattleHistoryListElementArgs> {
  using Outcome = BattleHistoryListElementArgs::Outcome;

  // Can run again on the same row with another battle, so whatever depends on the battle has to be
  // set anew each time. Only the score lines, with their titles and icons, are carried over.
  void ApplyArgs() override;

  Authored<Text> _colossusTitle{"_colossusTitle"};
  Authored<GameAssetViewRawImage> _colossusIcon{"_colossusIcon"};
  Authored<Text> _date{"_date"};
  Authored<GameImage> _leftClanIcon{"_leftClanIcon"};
  Authored<Text> _leftClanTitle{"_leftClanTitle"};
  Authored<GameImage> _rightClanIcon{"_rightClanIcon"};
  Authored<Text> _rightClanTitle{"_rightClanTitle"};
  Authored<SceneObject> _glow{"_glow"};
  /// Its looks.
  AuthoredTable<Outcome, std::string> _glows{"_glows"};
  Template<ValueIconTitleValue> _scoreTemplate{"_scoreTemplate"};
  // The parent under which the score lines are made.
  Authored<SceneObject> _scores{"_scores"};
  /// A line for each kind of score; they stay with the row.
  std::vector<Ref<ValueIconTitleValue>> _lines;
};

class HistoryScrollView final : public ScrollDynamicBase<RowViewsHolder<BattleHistoryListElement>> {
 public:
  // Public, so that other code can use the number without a list at hand; the override below
  // passes it to the scroll base.
  static constexpr int MIN_ELEMENTS_TO_UPDATE = 10;

 private:
  int MinElementsToUpdate() const override { return MIN_ELEMENTS_TO_UPDATE; }
};

/// A fighter of a squad.
class ParticipantRow final : public Component {
 public:
  // The number is the fighter's position in the squad, counted from 1 by the table.
  void Init(const HistoryModel::Participant& participant, size_t number);

 private:
  using StonesTypes = protocol::combat::StonesTypes;

  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _valueField{"_valueField"};
  Authored<Image> _dollIcon{"_dollIcon"};
  Authored<SceneObject> _deadMarker{"_deadMarker"};
  /// What stands for a doll's stones.
  AuthoredTable<StonesTypes, Ref<Sprite>> _stones{"_stones"};
};

// One squad, with a count of its fighters against the most allowed. Unlike the score lines of a
// battle, the rows aren't reused: each Init destroys the old ones, so a row must not be held on to
// from one call to the next.
class ParticipantsTable final : public Component {
 public:
  void Init(const std::vector<HistoryModel::Participant>& participants, int maxPlayers);

 private:
  Template<ParticipantRow> _rowTemplate{"_rowTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<Text> _fighters{"_fighters"};
  std::vector<Ref<ParticipantRow>> _rows;
};

/// A battle with both squads.
class BattleInfoView final : public Component {
 public:
  void Init(const HistoryModel::BattleFullInfo& info);
  // Handed out so that the mediator can listen to clicks on it.
  BattleHistoryListElement& GeneralInfo() const { return *_generalInfo; }

 private:
  Authored<BattleHistoryListElement> _generalInfo{"_generalInfo"};
  Authored<ParticipantsTable> _leftTable{"_leftTable"};
  Authored<ParticipantsTable> _rightTable{"_rightTable"};
};

// A click on a battle leads from LIST to PENDING and its answer to INFO; a refusal or the back
// button leads to LIST. Zero is no state of the page.
enum class HistoryViewState { UNKNOWN_STATE = 0, LIST = 1, INFO = 2, PENDING = 3 };

class HistoryView final : public ComponentWithStates<HistoryViewState> {
 public:
  HistoryScrollView& List() const { return *_list; }
  DeselectableGenericFilterView& ColossusFilter() const { return *_colossusFilter; }
  GreenToggle& MyBattlesToggle() const { return *_myBattlesToggle; }
  ::BattleInfoView& BattleInfoView() const { return *_battleInfoView; }
  Button& BackButton() const { return *_backButton; }
  /// Says so if there was no battle.
  void SetIsEmpty(bool isEmpty) { _nothing->SetActive(isEmpty); }

 private:
  Authored<HistoryScrollView> _list{"_list"};
  Authored<SceneObject> _nothing{"_nothing"};
  Authored<DeselectableGenericFilterView> _colossusFilter{"_colossusFilter"};
  Authored<GreenToggle> _myBattlesToggle{"_myBattlesToggle"};
  // The leading :: is needed, because the accessor of the same name hides the type within this
  // class.
  Authored<::BattleInfoView> _battleInfoView{"_battleInfoView"};
  Authored<Button> _backButton{"_backButton"};
};

class HistoryViewMediator final
    : public TabMediator<HistoryModel, HistoryEvents, HistoryController, HistoryView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<HistoryView>& view) override;
  void ShowList();
  // ShowFirst replaces the whole list, while ShowNext adds to its end.
  void ShowFirst();
  void ShowNext();
  void UpdateScrollRequestBounds();
  void RequestFirstHistory();
  // The value comes as std::any and has to hold a uint32_t, the type of _colossusId.
  void HandleColossusSelected(const std::any& colossusId);
  void HandleColossusDeselected();
  void OpenBattle(const Ref<BattleHistoryListElementArgs>& battle);
  void ShowBattle();

  /// 0: battles for all colossi.
  uint32_t _colossusId = 0;
  // Set at the first SetupView and not cleared again, so the filter is filled once for each
  // mediator.
  bool _isFilterFilled = false;
};
