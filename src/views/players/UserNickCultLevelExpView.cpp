/*
 * Binds one player's data to the widgets of a bar. SetUser subscribes to the player's change
 * events and then pushes the present values once, so later changes run through the same methods as
 * the first display. The user manager serves only to recognise the own player, so Init stores it
 * before it calls SetUser.
 */
#include "views/players/UserNickCultLevelExpView.h"

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"

COMPONENT(UserNickCultLevelExpView);

void UserNickCultLevelExpView::Init(const Ref<UserData>& user, const Ref<UserManager>& userManager) {
  _userManager = userManager;
  SetUser(user);
}

void UserNickCultLevelExpView::SetUser(const Ref<UserData>& value) {
  if (value == _user) {
    return;
  }
  // Has to come before _user changes: the handlers read _user, so none may stay attached to the
  // former player.
  ForgetData();
  _user = value;
  if (!_user) {
    return;
  }
  ListenToData(_user, &UserData::OnUserLevelChangedEvent, {this, &UserNickCultLevelExpView::ShowLevel});
  ListenToData(_user, &UserData::OnUserExperienceChangedEvent,
               {this, &UserNickCultLevelExpView::ShowExperience});
  ListenToData(_user, &UserData::OnUserNickChangedEvent, {this, &UserNickCultLevelExpView::ShowNick});
  ListenToData(_user, &UserData::OnUserCultChangedEvent, {this, &UserNickCultLevelExpView::SetCult});
  ShowExperience();
  SetCult(_user->CultDic());
  ShowLevel();
  ShowNick();
  // Read once for each player set; none of the events above refreshes it.
  _rankView->SetRank(_user->RankId());
}

// Escaped so that a nick with markup characters shows as typed and can't restyle the text.
void UserNickCultLevelExpView::SetNick(const std::string& nick) { _nickField->SetText(EscapeMarkup(nick)); }

void UserNickCultLevelExpView::SetCult(const Row<protocol::dic::CultDic>& cult) {
  _cultView->SetCultDic(cult);
  if (_cultDecorForAvator) {
    _cultDecorForAvator->SetAssetId(cult ? CultDicExt::GetDecorDotForAvatarFrameAssetId(*cult) : "");
  }
  _nickBackground->SetAssetId(cult ? CultDicExt::GetNickBarBgAssetId(*cult) : "");
}

/// What others still need is not known.
void UserNickCultLevelExpView::ShowExperience() {
  // Progress is known for the own player alone. Without a manager nobody counts as own, and the
  // bar shows 0.
  const bool isOwn = _userManager && _userManager->User() == _user;
  SetExperienceProgress(isOwn ? _userManager->Model()->ExperienceProgress() : 0);
  _levelView->SetIsPremiumExp(_user->IsPremiumExp);
}

void UserNickCultLevelExpView::ShowLevel() { SetLevel(_user->Level()); }
void UserNickCultLevelExpView::ShowNick() { SetNick(_user->Nick()); }

void UserNickCultLevelExpView::OnDestroy() {
  ForgetData();
  _user = {};
  _userManager = {};
}
