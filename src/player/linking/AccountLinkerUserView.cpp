#include "player/linking/AccountLinkerUserView.h"

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictWrappers.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "views/info/InfoBoxes.h"
#include "views/players/UserNickCultLevelExpView.h"

COMPONENT(AccountLinkerUserView);

void AccountLinkerUserView::Start() {
  if (_selectButton) {
    Listen(_selectButton, &Button::ClickedEvent, {this, &AccountLinkerUserView::HandleSelect});
  }
  if (_faqButton) {
    Listen(_faqButton, &Button::ClickedEvent, {this, &AccountLinkerUserView::SwitchSkills});
  }
}

void AccountLinkerUserView::SetUser(Ref<UserData> user) {
  _user = std::move(user);
  const std::string nick = EscapeMarkup(_user->Nick());
  if (_nickField) {
    _nickField->SetText(nick);
  }
  if (_selectTitle) {
    _selectTitle->SetText(
        StringExt::Replacer(GameLocalization::GetValue("ACCOUNT_LINKER/PLAY_AS"), {{"nick", nick}}));
  }
  _levelView->Init(_user, ::Game::Find<UserManager>());
  _aprView->SetAssetId(_user->Apr() ? AprDicExt::Get1024AssetId(*_user->Apr()->Data()) : "");
  if (_skillsView) {
    _skillsView->SetSkills(_user, UserSkillUtils::GetUserSkills(_user->SkillsData().TotalAbsoluteSkills()));
  }
}

void AccountLinkerUserView::SetInteractable(bool isInteractable) {
  _selectButton->SetInteractable(isInteractable);
}

void AccountLinkerUserView::SwitchSkills() { _skillsPanel->SetActive(_skillsView->SwitchVisible()); }
