#pragma once

#include "engine/ui/Picture.h"
#include "views/items/ArtikulView.h"
#include "views/rewards/AbstractRewardsRender.h"
#include "views/rewards/RewardRenderers.h"

class ArtifactRewardRender;

/// An icon with an amount.
class IconValueRender final : public Component {
 public:
  void SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
  GameImage& Icon() const { return *_icon; }
  const std::string& Value() const { return _value; }
  void SetValue(const std::string& value);

 private:
  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _valueTextField{"_valueTextField"};
  /// Only before a gain.
  Authored<SceneObject> _plus{"_plus", Field::MAY_MISS};
  std::string _value;
};

/// Amounts in a line, items in a grid, and whatever else there is below: `RewardRenderers` tells how. Its
/// templates are "LargeRewards" and "SmallRewards".
class RewardsRender final : public AbstractRewardsRender {
 public:
  void Render() override;
  void RemoveAll() override;

  /// The first view of a type of reward, such as the amount of crystals, or none.
  template <class T = IconValueRender>
  Ref<T> TryGetRender(uint32_t rewardType) const {
    const Ref<SceneObject> view = FindView(rewardType);
    return view ? view->Get<T>() : Ref<T>();
  }

  /// The currency of portals is one of the chances to win, not an amount.
  bool ShowsPortalChances() const { return _showsPortalChances; }

  /// The last item of a drop has been taken or sold.
  Event<> DropProcessCompleteEvent;

 private:
  friend class RewardBox;

  struct View {
    uint32_t RewardType;
    Weak<SceneObject> Object;
  };

  void Draw(RewardPlace place, const Template<SceneObject>& boxTemplate);
  Ref<SceneObject> FindView(uint32_t rewardType) const;

  Template<SceneObject> _lineTemplate{"_lineTemplate"};
  Template<SceneObject> _itemsTemplate{"_itemsTemplate"};
  Template<IconValueRender> _valueTemplate{"_valueTemplate"};
  Template<ArtikulView> _itemTemplate{"_itemTemplate"};
  /// A card with a picture that we ship.
  Template<Picture> _pictureTemplate{"_pictureTemplate"};
  Template<ArtifactRewardRender> _dropTemplate{"_dropTemplate"};
  /// What stands alone: a drop, a table of skills.
  Template<SceneObject> _ownTemplate{"_ownTemplate"};
  Authored<bool> _showsPortalChances{"_showsPortalChances"};
  /// Shown until the first rewards come.
  Authored<SceneObject> _preloader{"_preloader", Field::MAY_MISS};
  std::vector<View> _views;
};
