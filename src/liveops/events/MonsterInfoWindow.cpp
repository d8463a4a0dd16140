/*
 * Fills a window about one monster from the arguments it is opened with, choosing the background
 * by whether the dictionaries list it as a boss.
 */
#include "liveops/events/MonsterInfoWindow.h"

#include <algorithm>

#include "data/monsters/MonsterData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"

namespace liveevents {

MonsterInfoWindowArgs::MonsterInfoWindowArgs(Ref<MonsterData> monster) : Monster(std::move(monster)) {}
// Stands here because the header only declares `MonsterData`, while its full type is known where
// the `Ref` is released.
MonsterInfoWindowArgs::~MonsterInfoWindowArgs() = default;

void MonsterInfoWindow::OnShow(MonsterInfoWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const MonsterData& monster = *args.Monster;
  const auto& row = *monster.MonsterDic();
  const auto dicts = Game::Instance()->Get<IDictProvider>()->D();
  // A monster is a boss if one row of the boss types bears its id. The two backgrounds get
  // opposite values, so exactly one shows.
  const bool isBoss = std::ranges::any_of(
      dicts->boss_types(), [&](const auto& boss) { return boss.monster_id() == row.monster_id(); });
  _background->SetActive(!isBoss);
  _bossBackground->SetActive(isBoss);
  _windowTitle->SetTitle(monster.Title());
  _windowTitle->SetLevel(monster.Level());
  _monsterAssetView->SetAssetId(AprDicExt::Get1024AssetId(*monster.Apr()->Data()));
  _description->SetText(monster.Description());
  _story->SetText(MonsterDictExt::GetGameEventLibraryDescription(row));
}

}  // namespace liveevents

COMPONENT(liveevents::MonsterInfoWindow);
