/*
 * Keeps the game, the player and the dictionaries for the entrance to the fights, and decides by
 * an interface element's restrictions whether the player still has to wait for it.
 */
#include "combat/battles/BattlesModel.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/DicInterface.pb.h"
#include "session/requirements/RequirementsManager.h"

// _game is declared before _dictProvider, so it is already set when the dictionaries are asked of
// it.
BattlesModel::BattlesModel(Ref<IGame> game, Ref<UserData> user, std::vector<uint32_t> levels)
    : AbstractModel(std::move(user)),
      UserLevelsForNotification(std::move(levels)),
      _game(std::move(game)),
      _dictProvider(_game->Get<IDictProvider>()) {}

BattlesModel::~BattlesModel() = default;

void BattlesModel::Dispose() {
  _game = nullptr;
  _dictProvider = nullptr;
  AbstractModel::Dispose();
}

bool BattlesModel::IsLickedByRestrictions(uint32_t uiElementId, uint32_t* level) const {
  const auto element = DictExt::GetUIElementsDic(_dictProvider->D(), static_cast<int32_t>(uiElementId));
  if (!element) {
    // The server decides.
    Debug::LogError("UiElementId {0} Not Found!", uiElementId);
    return false;
  }
  if (RequirementsManager::CheckRestrictions(element->restrictions(), User())) {
    return false;
  }
  // The caller's value is written only on this path; an open or unknown element leaves it
  // untouched.
  if (level) {
    *level = static_cast<uint32_t>(element->restrictions().rbegin()->lower_bound());
  }
  return true;
}
