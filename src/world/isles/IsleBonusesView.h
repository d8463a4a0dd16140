#pragma once

#include <map>
#include <optional>

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "framework/pools/SceneObjectPool.h"
#include "ui/assets/GameAssetView.h"
#include "world/isles/UserIslePart.h"

namespace protocol::dic {
class TreeBonusAnimation;
}  // namespace protocol::dic

namespace world {

/// A fruit on an isle's tree.
class IsleBonusView final : public Component,
                            public IBoundsProvider,
                            public IGuideTargetResolveEventProvider {
 public:
  GameSpriteRendererLoaderInteractable& SpriteLoader() const { return *_spriteLoader; }
  uint32_t PositionId() const { return _positionId; }
  /// It hangs there already, and nobody is picking it.
  bool IsSame(uint32_t bonusId, const std::string& assetId) const;
  /// In the static data's units: y down, to the upper left corner of the picture.
  void Init(uint32_t bonusId, uint32_t positionId, Vector2 position);
  Rect Bounds() const override { return _spriteLoader->Bounds(); }
  SceneObject& GuideTarget() override { return GetObject(); }
  /// Pops up so many seconds later.
  void Appear(float delay);
  /// It fades and rises first.
  void Collect(Callback<void()> done);
  void Reset();

  Event<> ClickEvent;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandleClicked();
  void HandleReady();

  Authored<GameSpriteRendererLoaderInteractable> _spriteLoader{"_spriteLoader"};
  Authored<float> _resourceOffset{"_resourceOffset", 32};
  uint32_t _bonusId = 0;
  uint32_t _positionId = 0;
  Tween _appearing;
  Tween _rise;
  Tween _fade;
};

/// What grows on an isle's tree, by its places from 1.
class IsleBonusesView final : public Component, public UserIslePart {
 public:
  /// What is there already stays as it is.
  void AddBonus(const protocol::dic::TreeBonusAnimation& row, Vector2 position, const std::string& assetId);
  void RemoveBonus(uint32_t positionId);
  std::vector<uint32_t> Places() const;
  /// Empty where nothing grows any more.
  Ref<IsleBonusView> Find(uint32_t positionId) const;
  void ShowBonusCollected(uint32_t positionId);
  /// All of them are new: one after the other pops up. Returns how many seconds that takes.
  float ShowArrival();
  void Clear();
  void SetInteractable(bool interactable);

  Event<> BonusClickedEvent;

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;
  void HandleClicked() { BonusClickedEvent(); }

  Template<IsleBonusView> _bonus{"_bonus"};
  std::map<uint32_t, Ref<IsleBonusView>> _views;
  Ref<SceneObjectPool<IsleBonusView>> _pool;
};

/// Lets the player gather what grows on an isle, all of it at once, for a licence.
class IsleBonusesViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, IsleBonusesView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  struct Bonus {
    const protocol::dic::TreeBonusAnimation* Row;
    Vector2 Position;
  };

  void SetupView(const Ref<IsleBonusesView>& view) override;
  void ResetView(const Ref<IsleBonusesView>& view) override { view->Clear(); }
  /// Those that were there when the isle was told of, also if they have been picked since. In the order of
  /// the isle's places, in which they are picked.
  const std::vector<Bonus>& Bonuses();
  std::vector<Bonus> FindBonuses() const;
  void SetupBonuses();
  void HandleInformationChanged();
  void HandleCollected(uint32_t positionId);
  void HandleDiamondIsleFound();
  void HandleBonusClicked();
  void CollectAll();

  std::optional<std::vector<Bonus>> _bonuses;
};

}  // namespace world
