/*
 * Builds the player's feature once his record has arrived and makes him known to the rest of the
 * game. Start asks the cache for the logged-in id; HandleUsers checks the answer, builds model,
 * events and controller, then the purse and the bus helper, and runs the controller last. Until
 * then there is no player, so the hooks near the top look everything up at each call. End takes
 * the feature down first, then the purse and the helper.
 */
#include "session/user/UserManager.h"

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/bus/UserScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/LocalProps.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"

namespace {

// Registers the manager while static objects are initialised; the constant is there only so that
// the call can stand outside a function.
const bool IS_KNOWN = GameManagers::Add<UserManager>("UserManager");

Ref<UserManager> Find() {
  const auto game = Game::Instance();
  return game ? game->Get<UserManager>() : Ref<UserManager>();
}

// The array exists for its side effects: the assignments run from top to bottom during static
// initialisation, and nobody reads the values.
const bool ARE_DONE[] = {
    bool(FeatureCalls::Get().UserId =
             [] {
               // 0 means that there is no game, no manager or no record of the player yet.
               const auto manager = Find();
               const auto user = manager ? manager->User() : Ref<UserData>();
               return user ? user->UserId() : 0;
             }),
    bool(FeatureCalls::Get().BanInfo =
             [] {
               // Empty both for a player without a ban and before the model is built; the caller
               // can't tell the two apart.
               const auto manager = Find();
               return manager && manager->Model() ? manager->Model()->BanInfo
                                                  : Shared<const protocol::auth::BanInfo>();
             }),
    bool(FeatureCalls::Get().PayOffBan =
             [] {
               if (const auto manager = Find(); manager && manager->Controller()) {
                 manager->Controller()->PayoffBan();
               }
             }),
};

}  // namespace

/// Tells the bus of each change of the player.
class UserEventBusHelper final : public Object {
 public:
  UserEventBusHelper(Ref<UserData> user, const Ref<UserEvents>& events) : _user(std::move(user)) {
    // A generic lambda, as the sources differ in type. The pointer to member says which event of
    // the bus to raise, so one Publish serves them all. It has to use _user, since the parameter
    // has been moved from.
    const auto tell = [this](auto&& source, auto event,
                             BusEvent<UserScope::BaseUserEventArgs> UserScope::*to) {
      _subscriptions.Listen(source, event, {this, &UserEventBusHelper::Publish, to});
    };
    tell(_user, &UserData::BalanceChangedEvent, &UserScope::BalanceChangedEvent);
    tell(_user->Triggers(), &TriggersAccumulator::UpdateEvent, &UserScope::TriggersChangedEvent);
    tell(_user, &UserData::OnUserNickChangedEvent, &UserScope::NickChangedEvent);
    tell(_user, &UserData::UserSkillsChangedEvent, &UserScope::SkillsChangedEvent);
    tell(_user, &UserData::OnUserCultChangedEvent, &UserScope::CultChangedEvent);
    tell(_user, &UserData::OnUserGenderChangedEvent, &UserScope::GenderChangedEvent);
    tell(_user, &UserData::OnUserAprChangedEvent, &UserScope::AprChangedEvent);
    tell(_user, &UserData::OnUserLevelChangedEvent, &UserScope::LevelChangedEvent);
    tell(_user, &UserData::OnUserExperienceChangedEvent, &UserScope::ExpChangedEvent);
    tell(_user->Accounts(), &AccountsStorage::AccountsChangedEvent, &UserScope::AccountsChangedEvent);
    tell(_user, &UserData::OnUserLicenseCountChangedEvent, &UserScope::TreeLicenceCountChangedEvent);
    tell(events, &UserEvents::BuyTreeLicenceSuccessEvent, &UserScope::BuyTreeLicenceSuccessEvent);
  }
  // The subscriptions go first, so that nothing the accumulator does while it is disposed of
  // reaches the bus.
  void Dispose() override {
    _subscriptions.Clear();
    _user->Triggers()->Dispose();
  }

  // The arguments are filled with the player alone: a listener to LevelChangedEvent, say, reads
  // the new level from him.
  void Publish(BusEvent<UserScope::BaseUserEventArgs> UserScope::*event) {
    ((*EventBus::Instance().UserScope).*event).Publish([&](auto& args) { args.UserData = _user; });
  }

 private:
  Ref<UserData> _user;
  Subscriptions _subscriptions;
};

void UserManager::Start() {
  Game()->Get<CacheManager>()->Users()->GetData({this, &UserManager::HandleUsers},
                                                {Game()->Login().AuthData()->UserId});
}

void UserManager::HandleUsers(int64_t /*index*/, const std::vector<Ref<UserData>>& users) {
  const uint64_t userId = Game()->Login().AuthData()->UserId;
  // An empty list, an empty entry and somebody else's record all end here, before anything is
  // built, so User() stays empty.
  if (users.empty() || !users[0] || users[0]->UserId() != userId) {
    Debug::LogError("The server doesn't know the player {0}", userId);
    return;
  }
  const Ref<UserData> user = users[0];
  const auto dicts = Game()->Get<IDictProvider>();
  EnergyRegeneration regeneration;
  regeneration.IntervalMillis =
      static_cast<uint32_t>(DictExt::GetIntParameter(dicts->D(), "increment_interval"));
  regeneration.Share = DictExt::GetDoubleParameter(dicts->D(), "intcrement_percent_per_interval");
  // Only a warning: EnergyRegenStatus takes a step of 0 or less to mean that no energy is to come.
  if (regeneration.Share <= 0) {
    Debug::LogWarning("Energy doesn't come back: the static data has no share for it");
  }
  _feature.Build(Make<UserModel>(dicts, Game()->Get<CacheManager>()->UsersBasic(),
                                 Make<LocalProps>("UserLocalProps")->Load(), regeneration, user));
  _payer = Make<BalancePayer>(user);
  _busHelper = Make<UserEventBusHelper>(user, _feature.Events);
  // Goes out before the controller runs, so listeners get the player as the cache delivered him,
  // not yet with all that a ready manager promises.
  _busHelper->Publish(&UserScope::UserDataInitializedEvent);

  Listen(user, &UserData::BalanceChangedEvent, {this, &UserManager::LogPlayer});
  Listen(user, &UserData::OnUserLevelChangedEvent, {this, &UserManager::LogPlayer});
  // Has to come before Run(), or an InitEvent raised during it would be missed.
  ReadyAt(_feature.Events, &UserEvents::InitEvent);
  _feature.Controller->Run();
}

// Needs no check for an empty player, as it is called only by events of the player himself.
void UserManager::LogPlayer() const {
  const auto user = User();
  Debug::Log("{0}, level {1}, has {2}", user->Nick(), user->Level(),
             Money::FromResourceSet(*user->Money()).ToString());
}

void UserManager::End() {
  _feature.End();
  // Both are empty if no valid record ever came, hence the check.
  for (const Ref<Object>& part : std::initializer_list<Ref<Object>>{_payer, _busHelper}) {
    if (part) {
      part->Dispose();
    }
  }
  _payer = nullptr;
  _busHelper = nullptr;
}
