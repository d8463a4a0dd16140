#include "session/game/GameDefault.h"

#include "session/managers/AccountsManager.h"
#include "session/managers/AdManager.h"
#include "session/managers/AprsManager.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/AudioManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/BattlesManager.h"
#include "session/managers/BlitzTournamentManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/ChatManager.h"
#include "session/managers/ClansManager.h"
#include "session/managers/CollectionsManager.h"
#include "session/managers/DailyQuestsManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/DuelManager.h"
#include "session/managers/GameEventsManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/GolemInventoryManager.h"
#include "session/managers/GuideManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "session/managers/PortalsManager.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/managers/SmallGamesManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/managers/TournamentsManager.h"
#include "session/managers/WorldManager.h"

// Later ones read what earlier ones have set up. Those with only a name are called by nobody who stands below
// their feature.
const std::vector<AbstractGame::Row>& GameDefault::Rows() const {
  static const std::vector<Row> rows = {
      {"CombatManager"},
      {"ServerTimeManager"},
      {"DictManager"},
      {"CacheManager"},
      {"UserManager"},
      StandIn<DiscountsManager>("DiscountsManager"),
      StandIn<ClansManager>("ClansManager"),
      StandIn<AccountsManager>("AccountsManager"),
      {"BillingManager"},
      {"RequirementsManager"},
      StandIn<InventoryManager>("InventoryManager"),
      {"ClanWarsManager"},
      {"SchoolManager"},
      StandIn<MedalsManager>("MedalsManager"),
      StandIn<CollectionsManager>("CollectionsManager"),
      StandIn<ChatManager>("ChatManager"),
      StandIn<WorldManager>("WorldManager"),
      StandIn<AprsManager>("AprsManager"),
      StandIn<GolemInventoryManager>("GolemInventoryManager"),
      {"WorldAxisManager"},
      {"PopupScheduleManager"},
      {"LocationManager"},
      {"Core.Gameplay.Managers.ShopManager"},
      StandIn<ArtifactDropManager>("ArtifactDropManager"),
      StandIn<AdManager>("AdManager"),
      StandIn<DailyQuestsManager>("DailyQuestsManager"),
      StandIn<BankManager>("BankManager"),
      {"AssetsPrefetchManager"},
      StandIn<ProgressSaverManager>("ProgressSaverManager"),
      StandIn<GameFeatureRouterManager>("GameFeatureRouterManager"),
      StandIn<SmallGamesManager>("SmallGamesManager"),
      StandIn<BlitzTournamentManager>("BlitzTournamentManager"),
      StandIn<TournamentsManager>("TournamentsManager"),
      StandIn<BossManager>("BossManager"),
      StandIn<BattlesManager>("BattlesManager"),
      {"AssistantsManager"},
      {"EndlessPaymentOptionsListManager"},
      {"SpecialOffersManager"},
      {"RateGameManager"},
      {"InitCompleteManager"},
      StandIn<AudioManager>("AudioManager"),
      StandIn<DuelManager>("DuelManager"),
      StandIn<GameEventsManager>("GameEventsManager"),
      StandIn<GuideManager>("GuideManager"),
      {"GameNotificationsManager"},
      {"GdEventsManager"},
      {"ClientStateManager"},
      StandIn<ThemeDuelStateManager>("ThemeDuelStateManager"),
      StandIn<PortalsManager>("PortalsManager"),
      {"AnnouncementsManager"},
      {"PurchaseConsumeManager"},
      {"ClientStateResolver"},
      {"RoutingManager"},
  };
  return rows;
}
