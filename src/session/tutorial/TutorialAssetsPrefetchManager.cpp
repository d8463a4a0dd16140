/*
 * Fetches three groups of assets in the background: fighter and registration pictures, gems, and
 * cult icons. Start makes a prefetch object for each group, starts their routines and reports
 * ready without waiting for them. The lists are built once from the tables, the tutorial's user
 * and its isles, so what is missing there at Start isn't fetched. End disposes of the three
 * objects.
 */
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/assets/AssetsPrefetch.h"
#include "session/managers/ITutorialManager.h"

namespace {

/// Loads what a stranger sees first: both fighters, the stones, and whom he may become. Nobody waits for it.
class TutorialAssetsPrefetchManager final : public GameManager, public ICombatGemsAssetsPrefetch {
 public:
  using GameManager::GameManager;

  Ref<SpriteAtlas> TryGetGemsSpriteAtlas(uint32_t setId) const override {
    // Null before Start and after End, and otherwise whatever the gems prefetch has.
    return _gems ? _gems->TryGetGemsSpriteAtlas(setId) : Ref<SpriteAtlas>();
  }

 private:
  using Assets = std::vector<AssetsPrefetch::AssetRow>;

  void Start() override {
    _gems = Make<CombatGemsAssetsPrefetch>();
    _looks = Make<AssetsPrefetch>();
    _cults = Make<AssetsPrefetch>();
    Routine::Start(_looks->Fetch(Looks()));
    Routine::Start(_gems->Fetch(Game()->Get<IDictProvider>()));
    Routine::Start(_cults->Fetch(Cults()));
    ReportReady();
  }
  void End() override {
    // The fields are emptied before anything is disposed of, so TryGetGemsSpriteAtlas can't reach
    // a disposed object.
    for (const Ref<Object>& part :
         {Ref<Object>(std::exchange(_gems, {})), Ref<Object>(std::exchange(_looks, {})),
          Ref<Object>(std::exchange(_cults, {}))}) {
      if (part) {
        part->Dispose();
      }
    }
  }

  Assets Looks() const {
    const Dicts& dicts = Game()->Get<IDictProvider>()->D();
    const auto tutorial = Game()->Get<ITutorialManager>();
    Assets assets;
    // Without a user, or without an apr of his, this picture is left out and the rest of the list
    // is still built.
    if (const auto apr = tutorial->GetUser() ? tutorial->GetUser()->Apr() : Ref<AprDicWrapper>()) {
      assets.push_back(Asset(AprDicExt::Get1024CombatAssetId(*apr->Data())));
    }
    if (!tutorial->GetIsles().empty()) {
      // The opponent comes from the first isle; a monster or apr that the tables don't have adds
      // nothing.
      const auto monster = DictExt::GetMonsterDic(dicts, tutorial->GetIsles()[0].monster_info().monster_id());
      if (const auto apr =
              monster ? DictExt::GetApr(dicts, monster->apr_id()) : Row<protocol::dic::AprDic>()) {
        assets.push_back(Asset(AprDicExt::Get1024CombatAssetId(*apr)));
      }
    }
    for (const auto& row : dicts->registration_aprs()) {
      if (const auto apr = DictExt::GetApr(dicts, row.apr_id())) {
        assets.push_back(Asset(AprDicExt::Get1024AssetId(*apr)));
      }
    }
    return assets;
  }
  Assets Cults() const {
    Assets assets;
    for (const auto& cult : Game()->Get<IDictProvider>()->D()->cults()) {
      assets.push_back(Asset(CultDicExt::GetIcon46x52AssetId(cult)));
    }
    return assets;
  }
  AssetsPrefetch::AssetRow Asset(const std::string& id) const {
    return Game()->Get<IGameAssetProvider>()->GetAsset(id);
  }

  Ref<CombatGemsAssetsPrefetch> _gems;
  Ref<AssetsPrefetch> _looks;
  Ref<AssetsPrefetch> _cults;
};

const bool IS_KNOWN = GameManagers::Add<ICombatGemsAssetsPrefetch, TutorialAssetsPrefetchManager>(
    "TutorialAssetsPrefetchManager");

}  // namespace
