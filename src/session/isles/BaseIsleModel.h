#pragma once

#include <map>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"

class DiscountsManager;
class IGame;

namespace world {

class BaseBuildingData;

/// An isle with its buildings. One that belongs to no single player is made for who plays.
class BaseIsleModel : public OwnedModel {
 public:
  BaseIsleModel(Ref<UserData> owner, Ref<UserData> loggedUser, uint64_t id, Ref<IDictProvider> dictProvider,
                Ref<IGame> game);
  ~BaseIsleModel() override;
  void Dispose() override;

  uint64_t Id() const { return _id; }
  bool IsDisposed() const { return _isDisposed; }
  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }
  const Dicts& Dictionaries() const { return _dictProvider->D(); }
  const Ref<IGame>& Game() const { return _game; }

  /// By their type; there are none until the server has told of the isle.
  std::map<uint32_t, Ref<BaseBuildingData>> Buildings;
  /// Tells what of it is cheaper at present; only for the player's own isle.
  Ref<DiscountsManager> DiscountHandler;
  /// The camera is on it.
  bool IsCurrentIsle = false;

  /// Empty if the isle has no place for it.
  Ref<BaseBuildingData> GetBuilding(uint32_t type) const;
  /// 0 for what isn't built.
  uint32_t GetBuildingLevel(uint32_t type) const;
  /// Empty for what isn't built.
  Ref<BaseBuildingData> TryGetConstructedBuilding(uint32_t type) const;

 private:
  uint64_t _id;
  Ref<IDictProvider> _dictProvider;
  Ref<IGame> _game;
  bool _isDisposed = false;
};

class BaseIsleEvents : public AbstractMVCEvents {
 public:
  /// The level, countdown or look of the building of this type.
  Event<uint32_t> BuildingStateChangedEvent;
  Event<> IsCurrentChangedEvent;
  /// All of it was told anew.
  Event<> IsleInformationChangedEvent;
  Event<> DisposeEvent;
};

}  // namespace world
