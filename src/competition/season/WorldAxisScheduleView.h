/*
 * Declares the schedule page: rows for the battles, a view with the details of one of them, and
 * the mediator between them. Each row is drawn from an arguments object that holds the battle and
 * the mark of selection. The mediator remembers the chosen arguments and passes their battle to
 * the view, while ratings are read from the office's model by the colossus's id.
 */
#pragma once

#include "competition/season/WorldAxisOffice.h"
#include "engine/scene/AuthoredTable.h"
#include "session/season/ColossusBattleData.h"
#include "ui/lists/PooledGenericList.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/tabs/TabPages.h"

class AbstractBacktimeView;
class GameAssetViewRawImage;
class GameImage;
class Image;
class Sprite;
class Text;

// Declared ahead because the arguments name the element as a template parameter, and the element
// in turn names the arguments.
class ColossusBattleListElement;

// The mark of selection is set on these arguments and not on the row, because rows are pooled and
// can be given other arguments.
class ColossusBattleListElementArgs final : public SelectableListElementArgs<ColossusBattleListElement> {
 public:
  explicit ColossusBattleListElementArgs(Ref<ColossusBattleData> battle) : ColossusData(std::move(battle)) {}

  // Must not be null: both the row and the mediator dereference it without a check.
  const Ref<ColossusBattleData> ColossusData;
};

/// A colossus: who holds it, and how long until the battle for it begins or ends.
class ColossusBattleListElement final : public SelectableListElement<ColossusBattleListElementArgs> {
  using State = ColossusBattleData::State;

  // Has to set each part anew, hiding what a battle lacks, since a reused row still carries the
  // previous battle's texts and icons.
  void ApplyArgs() override;

  Authored<SceneObject> _bg{"_bg"};
  Authored<Text> _title{"_title"};
  Authored<GameAssetViewRawImage> _icon{"_icon"};
  Authored<GameImage> _clanCultIcon{"_clanCultIcon"};
  Authored<Text> _clanTitle{"_clanTitle"};
  Authored<Image> _stateIcon{"_stateIcon"};
  Authored<Text> _stateText{"_stateText"};
  Authored<AbstractBacktimeView> _backtime{"_backtime"};
  /// Looks of the background.
  AuthoredTable<State, std::string> _bgByState{"_bgByState"};
  // A state without a sprite here hides the icon.
  AuthoredTable<State, Ref<Sprite>> _swordsIconByState{"_swordsIconByState"};
};

// Only gives the pooled list of these rows a name; all behaviour comes from the base.
class ColossusBattleList final
    : public PooledGenericList<GenericListArgs<ColossusBattleListElementArgs>, ColossusBattleListElement> {};

/// All battles of the season, and more about the chosen one.
class WorldAxisScheduleView final : public Component {
 public:
  ColossusBattleList& Battles() const { return *_battles; }
  Button& ColossusInfoButton() const { return *_colossusInfoButton; }
  Button& ToWorldAxisButton() const { return *_toWorldAxisButton; }
  Button& RedButton() const { return *_redButton; }

  void ShowBattle(const ColossusBattleData& battle);
  // Takes an empty rating as well, which stands for one that has not come yet.
  void ShowRating(const ColossusRating& rating) { _topRatingTable->Init(rating); }
  /// How the player can take part.
  void ShowParticipation(const std::string& description, const std::string& button);

 private:
  Authored<ColossusBattleList> _battles{"_battles"};
  Authored<GameAssetViewRawImage> _colossusAvatar{"_colossusAvatar"};
  Authored<Text> _colossusBattleHeader{"_colossusBattleHeader"};
  Authored<AbstractBacktimeView> _backtime{"_backtime"};
  Authored<TopRatingTable> _topRatingTable{"_topRatingTable"};
  Authored<Text> _participationDescription{"_participationDescription"};
  // Its label and its action both depend on whether the player has a clan.
  Authored<Button> _redButton{"_redButton"};
  Authored<Text> _redButtonLabel{"_redButtonLabel"};
  Authored<Button> _toWorldAxisButton{"_toWorldAxisButton"};
  Authored<Button> _colossusInfoButton{"_colossusInfoButton"};
};

class WorldAxisScheduleViewMediator final
    : public TabMediator<WorldAxisOfficeModel, WorldAxisOfficeEvents, WorldAxisOfficeController,
                         WorldAxisScheduleView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<WorldAxisScheduleView>& view) override;
  // Moves the choice to the first battle if there is one.
  void Refresh();
  void ShowParticipation();
  // Called for a press on a row and also by Refresh, so each refresh with battles asks for a
  // rating too.
  void Select(const Ref<ColossusBattleListElementArgs>& battle);
  void ShowRating();
  void TakePart();
  void ShowColossus();

  // Null until a battle is selected, so methods that may run earlier check it first.
  Ref<ColossusBattleListElementArgs> _selected;
};
