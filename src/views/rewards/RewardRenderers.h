#pragma once

#include <functional>
#include <span>
#include <string>

#include "engine/scene/Templates.h"

class ArtikulData;
class ArtikulView;
class IconValueRender;
class RewardData;
class RewardsRender;

/// Where in a list a reward stands.
enum class RewardPlace {
  /// An amount, beside the others.
  LINE,
  /// A card, beside the others.
  ITEMS,
  /// In a box of its own.
  OWN,
};

/// What a reward's renderer draws into. How it looks is up to the list, so that large and small ones share
/// all renderers.
class RewardBox {
 public:
  RewardBox(RewardsRender& render, SceneObject& object, const RewardData& reward)
      : _render(render), _object(object), _reward(reward) {}

  /// A long press tells the title.
  Ref<IconValueRender> AddValue(const std::string& iconAssetId, const std::string& value,
                                const std::string& title = "");
  Ref<ArtikulView> AddItem(const Ref<ArtikulData>& artikul);
  /// A card with only a picture: one that we ship, or an asset's.
  void AddPicture(const std::string& picture);
  void AddAsset(const std::string& assetId);
  /// Items that the player may take or sell.
  void AddDrop(const RewardData& reward);
  /// A view of the feature's own, from its template.
  template <class T>
  Ref<T> Add(std::string_view templateName) {
    const auto view = CopyOf(Templates::Get().Find<T>(templateName), &_object);
    HandleAdded(view->GetObject());
    return view;
  }
  /// Draws a reward that stands for this one, or for a part of it.
  void AddReward(const RewardData& reward);

  RewardsRender& Render() const { return _render; }
  SceneObject& GetObject() const { return _object; }

 private:
  void HandleAdded(SceneObject& view);

  RewardsRender& _render;
  SceneObject& _object;
  const RewardData& _reward;
};

/// How each type of reward is drawn. A feature's source adds those of its own things:
///
///     static const RewardRenderers::Entry medals({MEDAL_REWARD}, RewardPlace::OWN,
///         [](RewardBox& box, const RewardData& reward) { box.Add<MedalView>("MedalCard")->SetData(...); });
namespace RewardRenderers {

using Renderer = std::function<void(RewardBox&, const RewardData&)>;

class Entry {
 public:
  /// Takes the place of an earlier one for the same type.
  Entry(std::initializer_list<uint32_t> rewardTypes, RewardPlace place, Renderer renderer);

  RewardPlace Place;
  Renderer Render;
};

/// Of a type that nobody draws: one that shows the picture of its row in the static data, or a gift.
const Entry& Find(uint32_t rewardType);

}  // namespace RewardRenderers
