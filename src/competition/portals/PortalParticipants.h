#pragma once

#include "engine/ui/CanvasGroup.h"
#include "ui/elements/Buttons.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/tooltips/TextToolTip.h"
#include "views/players/PlayerRow.h"

class IUserInfoWrapper;
namespace protocol::portal {
enum Bet_State : int;
class Bet;
}  // namespace protocol::portal

/// Somebody who fights at the portal.
class UserInPortalRatingListElementArgs : public SelectableListElementArgs<> {
 public:
  Ref<::UserData> UserData;
  /// In the portal's currency.
  uint64_t Rating = 0;
  /// From 1 on; 0 is none.
  int32_t Place = 0;
  /// Whoever plays.
  bool MyPlayer = false;
  /// His number at the portal.
  uint32_t Participant = 0;
  /// Of the currency.
  std::string IconAssetID;
};

/// His place, his number and what he has won.
class UserInPortalRatingListElement final : public SelectableListElement<UserInPortalRatingListElementArgs> {
 public:
  void Start() override;

 private:
  void ApplyArgs() override;

  Authored<PlayerRow> _player{"_player"};
  Authored<Text> _participant{"_participant"};
  Authored<TextToolTip> _scoreToolTip{"_scoreToolTip"};
  Authored<TextToolTip> _participantToolTip{"_participantToolTip"};
};

class PortalRatingScrollView final : public ScrollDynamicBase<RowViewsHolder<UserInPortalRatingListElement>> {
};

/// Somebody on whom bets are taken.
class UserInPortalTotalizatorListElementArgs final : public UserInPortalRatingListElementArgs {
 public:
  UserInPortalTotalizatorListElementArgs(const Shared<protocol::portal::Bet>& bet, IUserInfoWrapper& users,
                                         std::string iconAssetId);

  /// Told of each pick.
  Callback<void()> ChoiceHandler;
  protocol::portal::Bet_State Choice;
  /// Nothing can be picked any more, or not yet.
  bool Locked = false;
};

/// With two buttons: he wins, or he loses.
class UserInPortalTotalizatorListElement final
    : public SelectableListElement<UserInPortalTotalizatorListElementArgs> {
 public:
  void Start() override;

 private:
  void ApplyArgs() override;
  void Choose(protocol::portal::Bet_State choice);

  Authored<PlayerRow> _player{"_player"};
  Authored<Text> _participant{"_participant"};
  Authored<TextToolTip> _participantToolTip{"_participantToolTip"};
  Authored<CanvasGroup> _choices{"_choices"};
  Authored<SelectedButton> _winButton{"_winButton"};
  Authored<SelectedButton> _loseButton{"_loseButton"};
};

class PortalsTotalizatorScrollView final
    : public ScrollDynamicBase<RowViewsHolder<UserInPortalTotalizatorListElement>> {};
