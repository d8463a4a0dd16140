/*
 * Declares the overview tab of a clan window: a part for the clan's texts and settings, a part for
 * its numbers, and the mediator that joins them to the model and controller. ClanOverview passes
 * the clan's data on to both parts, while the mediator reaches the editable widgets through
 * Config(). What is being edited lives in the inputs and in the mediator's fraction flag, not in
 * the model.
 */
#pragma once

#include <optional>

#include "clans/info/ClanInfoController.h"
#include "clans/office/ClanTypeListElement.h"
#include "clans/office/ClanWidgets.h"
#include "ui/inputs/PatternTextInput.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"
#include "views/clans/ClanCurses.h"

/// What the clan says of itself. Its head can change that.
class ClanConfig final : public Component {
 public:
  // Fills the displayed texts only; the inputs are filled by the mediator, which must not
  // overwrite what is being typed.
  void Init(const ClanOfficeData& clan, const UserData& user);

  PatternTextInput& TitleInput() const { return *_titleInput; }
  PatternTextInput& DescriptionInput() const { return *_descriptionInput; }
  ButtonWithCost& ChangeButton() const { return *_changeButton; }
  /// Turns the clan into one for all cults of its hand.
  FractionClanTypeListElement& FractionClan() const { return *_fractionClan; }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<PatternTextInput> _titleInput{"_titleInput"};
  Authored<PatternTextInput> _descriptionInput{"_descriptionInput"};
  Authored<ButtonWithCost> _changeButton{"_changeButton"};
  Authored<FractionClanTypeListElement> _fractionClan{"_fractionClan"};
};

/// Its points and its members, counted.
class ClanInfoBox final : public Component {
 public:
  void Init(const ClanOfficeData& clan, const Dicts& dicts);
  // Refreshes the four counters alone, leaving title, cult, curses and ratings untouched. Init
  // ends with it.
  void UpdateMembers(const ClanOfficeData& clan);

 private:
  Authored<office::ClanTitle> _title{"_title"};
  Authored<GameImage> _cult{"_cult"};
  Authored<ClanCursesIndicator> _curses{"_curses"};
  Authored<ClanRatingsGroup> _ratings{"_ratings"};
  Authored<TitleIconValueBackground> _totalMembers{"_totalMembers"};
  Authored<TitleIconValueBackground> _generals{"_generals"};
  Authored<TitleIconValueBackground> _legends{"_legends"};
  Authored<TitleIconValueBackground> _freeVacancies{"_freeVacancies"};
};

/// Who a clan is.
class ClanOverview final : public ComponentWithStates<ClanInfoState> {
 public:
  void Init(const ClanOfficeData& clan, const UserData& user, const Dicts& dicts);

  ClanConfig& Config() const { return *_config; }
  Button& ZigguratButton() const { return *_zigguratButton; }

 private:
  Authored<ClanConfig> _config{"_config"};
  Authored<ClanInfoBox> _infoBox{"_infoBox"};
  Authored<Button> _zigguratButton{"_zigguratButton"};
};

// Can be set up before or after the clan is loaded: HandleInit runs on the event, or directly from
// SetupView if the data is already there.
class ClanOverviewMediator final
    : public TabMediator<ClanInfoModel, ClanInfoEvents, ClanInfoController, ClanOverview> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanOverview>& view) override;
  void HandleInit();
  void Reset();

  void HandleFractionClicked();
  void Validate();
  // Depends on _fractionSelected, so ShowPrice has to follow every change of that flag.
  Money ChangePrice() const;
  void ShowPrice();
  void HandleChange();
  void GoToZiggurat();

  // A snapshot of the clan's editable values. HandleInit compares a new one with the last to tell
  // a real change from a mere repeat.
  struct Settings {
    std::string Title;
    std::string Description;
    bool IsFraction = false;
    bool operator==(const Settings&) const = default;
  };
  /// What the inputs were filled with; none before the clan is known.
  std::optional<Settings> _settings;
  // Lasts until the next Reset, which comes with a new view or with changed settings.
  bool _fractionSelected = false;
};
