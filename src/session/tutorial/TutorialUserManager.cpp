#include "data/caches/CacheManager.h"
#include "framework/app/GameManagers.h"
#include "session/managers/ITutorialManager.h"

namespace {

/// The player, as soon as there are the tables that he needs.
class TutorialUserManager final : public GameManager {
 public:
  using GameManager::GameManager;

 private:
  void Start() override {
    Game()->Get<ITutorialManager>()->CreateUser(*Game()->Get<CacheManager>()->UsersBasic());
    ReportReady();
  }
};

const bool IS_KNOWN = GameManagers::Add<TutorialUserManager>("TutorialUserManager");

}  // namespace
