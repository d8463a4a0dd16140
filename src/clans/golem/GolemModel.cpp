/*
 * Gathers what the golem's windows need from an isle: the golem's user data, whose he is, and his
 * inventory. The own golem shares the manager's model, which is null until that is built, while
 * another clan's gets a new model without a bag.
 */
#include "clans/golem/GolemModel.h"

#include "clans/golem/GolemInventory.h"
#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"

GolemModel::GolemModel(Ref<IGame> game, Ref<UserData> user, Ref<world::ClanIsle> isle)
    : AbstractModel(std::move(user)),
      _game(std::move(game)),
      _isle(std::move(isle)),
      _isOwn(_isle->Model()->IsOwn()) {
  const auto information = _isle->Model()->IsleInformation();
  const auto caches = _game->Get<CacheManager>();
  _golem = caches->UsersBasic()->GetData({information, information->mutable_golem_info()});
  if (!_isOwn) {
    _inventory = Make<GolemInventoryModel>(_game->Get<IDictProvider>(), caches->Artifacts(), User(), _golem,
                                           Ref<InventoryBaseModel>());
  } else if (const auto own = As<GolemInventory>(_game->Get<GolemInventoryManager>())) {
    _inventory = own->Model();
  }
}
GolemModel::~GolemModel() = default;

bool GolemModel::HeadUser() const {
  // The head is held weakly and may be gone, in which case nobody is taken for the head.
  const auto head = _isle->Model()->ClanData()->HeadUser.Lock();
  return head && head->UserId() == User()->UserId();
}
