/*
 * Fills the rows of two lists: one ranks those who fight at a portal, the other takes a bet on
 * each of them. Both show the person through ShowParticipant. In the betting list a click writes
 * the choice into the row's arguments and the row is drawn again from them, so the arguments and
 * not the buttons hold what was picked.
 */
#include "competition/portals/PortalParticipants.h"

#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/ModPortal.pb.h"

using GameLocalization::GetTranslation;
using protocol::portal::Bet;

namespace {

/// Places beyond it, and none, are told as one.
constexpr int32_t LAST_PLACE = 100;
/// Of what can't be changed.
constexpr float LOCKED_ALPHA = 0.5f;

void ShowParticipant(const UserInPortalRatingListElementArgs& args, PlayerRow& player, Text& participant) {
  player.SetUser(args.UserData);
  player.SetValue(static_cast<int64_t>(args.Rating), args.IconAssetID);
  participant.SetText(Compose("# {0}", {args.Participant}));
}

}  // namespace

void UserInPortalRatingListElement::Start() {
  _scoreToolTip->SetText(GetTranslation("PORTALS/HINT/ENEMY_REWARD"));
  _participantToolTip->SetText(GetTranslation("PORTALS/HINT/REG_NUMBER"));
}

void UserInPortalRatingListElement::ApplyArgs() {
  const auto& args = *Args();
  ShowParticipant(args, *_player, *_participant);
  _player->SetPlace(static_cast<uint32_t>(args.Place), args.MyPlayer);
  // Place 100 keeps the text that SetPlace gave it, while 101, 0 and a negative place all become
  // 100+. This has to follow SetPlace, which could otherwise overwrite the text.
  if (args.Place < 1 || args.Place > LAST_PLACE) {
    _player->Place().SetText("100+");
  }
}

UserInPortalTotalizatorListElementArgs::UserInPortalTotalizatorListElementArgs(const Shared<Bet>& bet,
                                                                               IUserInfoWrapper& users,
                                                                               std::string iconAssetId)
    : Choice(Bet::NOTSET) {
  // The pointer shares ownership of the whole bet, so the user info inside it stays valid without
  // a copy.
  UserData = users.GetData(Shared<protocol::UserInfo>(bet, bet->mutable_user_info()));
  Rating = bet->user_rating();
  Participant = bet->user_index();
  IconAssetID = std::move(iconAssetId);
}

void UserInPortalTotalizatorListElement::Start() {
  _participantToolTip->SetText(GetTranslation("PORTALS/HINT/REG_NUMBER"));
  _winButton->ClickEvent += {this, &UserInPortalTotalizatorListElement::Choose, Bet::WIN};
  _loseButton->ClickEvent += {this, &UserInPortalTotalizatorListElement::Choose, Bet::LOSS};
}

void UserInPortalTotalizatorListElement::ApplyArgs() {
  const auto& args = *Args();
  ShowParticipant(args, *_player, *_participant);
  // Only the look changes here; Choose is what refuses a pick while the row is locked.
  _choices->SetAlpha(args.Locked ? LOCKED_ALPHA : 1);
  _winButton->SetSelected(args.Choice == Bet::WIN);
  _loseButton->SetSelected(args.Choice == Bet::LOSS);
}

void UserInPortalTotalizatorListElement::Choose(Bet::State choice) {
  // Held locally, so that the handler called at the end belongs to the arguments that took the
  // choice.
  const Ref<UserInPortalTotalizatorListElementArgs> args = Args();
  const bool isChosen = !args->Locked;
  if (isChosen) {
    args->Choice = choice;
  }
  // The button has turned itself over.
  ApplyArgs();
  if (isChosen && args->ChoiceHandler) {
    args->ChoiceHandler();
  }
}

COMPONENT(UserInPortalRatingListElement);
COMPONENT(PortalRatingScrollView);
COMPONENT(UserInPortalTotalizatorListElement);
COMPONENT(PortalsTotalizatorScrollView);
