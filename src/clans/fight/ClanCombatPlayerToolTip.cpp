/*
 * Fills the tooltip of a fighter from his combat and user data whenever that data changes, with
 * some details reserved for the player himself.
 */
#include "clans/fight/ClanCombatPlayerToolTip.h"

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "session/user/UserManager.h"

COMPONENT(ClanCombatPlayerToolTip);

void ClanCombatPlayerToolTip::HandleDataChanged() {
  const auto& player = Data();
  if (!player) {
    return;
  }
  const auto& user = player->User();
  const auto manager = Game::Instance()->Get<UserManager>();
  // False without a user manager, which makes the use of `manager` below possible without another
  // check.
  const bool isMe = manager && user == manager->User();
  _nick->SetText(EscapeMarkup(user->Nick()));
  _apr->SetData(user->Apr());
  _cult->SetCultDic(player->CultDic);
  _levelView->SetValue(player->Level());
  // Progress is taken from the player's own model, so others get 0.
  _levelView->SetExperienceProgress(isMe ? manager->Model()->ExperienceProgress() : 0);
  _rankView->SetRank(user->RankId());
  _headerBackground->Show(static_cast<int32_t>(ValueAt(user->UserInfo()->rating_places(), 0)), isMe);
  // Dictionaries and player are set before `OnEnable`, which fills the panel from them.
  _skillsInfo->Dictionaries = Game::Instance()->Get<IDictProvider>()->D();
  _skillsInfo->Player = player;
  // What is shown by now is filled by this, the rest when it wakes.
  _skillsInfo->OnEnable();
}
