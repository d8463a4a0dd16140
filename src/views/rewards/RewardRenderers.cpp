/*
 * Connects types of rewards with the functions that draw them. Each Entry enters itself into a
 * shared map when it is constructed, and RewardsRender asks Find for the entry of a reward and has
 * it draw into a RewardBox. The box makes views from the list's own templates and records each
 * under the reward's type, which is how the list finds them again later.
 */
#include "views/rewards/RewardRenderers.h"

#include <map>
#include <set>

#include "data/rewards/RewardData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "protocol/DicAssets.pb.h"
#include "ui/tooltips/TextToolTip.h"
#include "views/rewards/ArtifactRewardRender.h"
#include "views/rewards/RewardsRender.h"

Ref<IconValueRender> RewardBox::AddValue(const std::string& iconAssetId, const std::string& value,
                                         const std::string& title) {
  const auto view = _render._valueTemplate.Make(&_object);
  if (const auto toolTip = view->Get<TextToolTip>()) {
    toolTip->SetText(title);
    // Without a title the tooltip is off, so that a long press doesn't open an empty one.
    toolTip->SetEnabled(!title.empty());
  }
  view->SetIconAssetId(iconAssetId);
  view->SetValue(value);
  HandleAdded(view->GetObject());
  return view;
}

Ref<ArtikulView> RewardBox::AddItem(const Ref<ArtikulData>& artikul) {
  const auto view = _render._itemTemplate.Make(&_object);
  view->SetData(artikul);
  HandleAdded(view->GetObject());
  return view;
}

void RewardBox::AddReward(const RewardData& reward) {
  // A box with its own reward, so that the views are recorded under the part's type and not the
  // whole's. They still go into the same object, whatever place the part's entry names.
  RewardBox part(_render, _object, reward);
  RewardRenderers::Find(reward.RewardId()).Render(part, reward);
}

void RewardBox::HandleAdded(SceneObject& view) { _render._views.push_back({_reward.RewardId(), &view}); }

void RewardBox::AddPicture(const std::string& picture) {
  const auto view = _render._pictureTemplate.Make(&_object);
  view->SetName(picture);
  HandleAdded(view->GetObject());
}

void RewardBox::AddAsset(const std::string& assetId) {
  const auto view = _render._itemTemplate.Make(&_object);
  view->SetPictureAssetId(assetId);
  HandleAdded(view->GetObject());
}

void RewardBox::AddDrop(const RewardData& reward) {
  const auto view = _render._dropTemplate.Make(&_object);
  // Recorded before Init, which hands the view on to the drop manager.
  HandleAdded(view->GetObject());
  view->Init(_render, reward);
}

namespace RewardRenderers {
namespace {

// A static inside a function is created on first use. Entries in other source files can thus
// register during start-up, in whatever order those files are initialized.
std::map<uint32_t, const Entry*>& Known() {
  static std::map<uint32_t, const Entry*> entries;
  return entries;
}

void DrawUnknown(RewardBox& box, const RewardData& reward) {
  static std::set<uint32_t> told;
  // The insert succeeds only the first time, so each type is logged once however often it is
  // drawn.
  if (told.insert(reward.RewardId()).second) {
    Debug::LogWarning("Nobody draws rewards of the type {0}", reward.RewardId());
  }
  const auto dicts = Game::Find<IDictProvider>();
  const auto row = dicts && dicts->D() ? DictExt::GetRewardDic(dicts->D(), reward.RewardId()) : nullptr;
  const std::string icon = row ? RewardDicExt::GetIconAssetId(*row) : "";
  icon.empty() ? box.AddPicture("items/gift") : box.AddAsset(icon);
}

}  // namespace

Entry::Entry(std::initializer_list<uint32_t> rewardTypes, RewardPlace place, Renderer renderer)
    : Place(place), Render(std::move(renderer)) {
  for (const uint32_t type : rewardTypes) {
    // The map keeps the address of this very object: it has to outlive all calls of Find, and a
    // copy of it wouldn't be registered.
    Known()[type] = this;
  }
}

const Entry& Find(uint32_t rewardType) {
  // Its list of types is empty, so it never enters the map.
  static const Entry unknown({}, RewardPlace::ITEMS, DrawUnknown);
  const auto found = Known().find(rewardType);
  return found == Known().end() ? unknown : *found->second;
}

}  // namespace RewardRenderers
