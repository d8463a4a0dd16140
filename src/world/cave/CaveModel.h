#pragma once

#include <optional>

#include "data/cost/Money.h"
#include "data/tables/Row.h"
#include "framework/AbstractController.h"
#include "framework/CommandsRepository.h"
#include "session/isles/IMonsterSource.h"

class CaveService;
class IGame;
namespace protocol {
class RewardInfo;
}
namespace protocol::cave {
class ProtoGetCaveInfoAns;
class ProtoSearchCaveAns;
}  // namespace protocol::cave
namespace protocol::world {
class ProtoKickMonsterAns;
}

namespace world {

/// What a search has brought to light, as the cave shows it.
struct RewardInCave {
  std::string ImageAssetId;
  std::string Name;
  int32_t Amount = 0;

  /// Empty for a kind that isn't found in caves.
  static RewardInCave Create(const protocol::RewardInfo& reward, const Dicts& dicts);
};

/// The player's cave: a monster or a horde sits in it, or it can be searched.
class CaveModel final : public AbstractModel, public IMonsterSource {
 public:
  CaveModel(Ref<IGame> game, Ref<UserData> user);
  ~CaveModel() override;

  const Ref<IGame>& Game() const { return _game; }
  const Dicts& Dictionaries() const;

  uint64_t OwnerId() const override { return 0; }
  Ref<MonsterData> Monster() const override { return _monster; }
  void SetMonster(Ref<MonsterData> monster) { _monster = std::move(monster); }
  /// It leads a horde.
  bool IsHorde = false;
  /// The server has confirmed it, too: it can be attacked.
  bool MonsterStatusConfirmed = false;
  /// What the last search has found.
  std::optional<RewardInCave> Reward;
  /// Of the next search.
  Money SearchPrice;

 private:
  const Ref<IGame> _game;
  Ref<MonsterData> _monster;
};

class CaveEvents final : public AbstractMVCEvents {
 public:
  Event<> CaveStateChangedEvent;
  Event<> MonsterStatusChangedEvent;
  Event<> SearchPriceChangedEvent;
  /// A fight begins.
  Event<> DeinitEvent;
};

/// Raises `StopRequestEvent` once it is known what is in the cave, or that this can't be known.
class CaveController final : public AbstractController<CaveModel, CaveEvents> {
 public:
  CaveController(Ref<CaveModel> model, Ref<CaveEvents> events);
  ~CaveController() override;

  void RequestSearchCave();
  void AttackMonster();
  void KickMonster();
  /// The chest opens with what can be taken apart here.
  void OpenInventory();

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleRequestsDropped() override;

  void ValidateSearchPrice();
  void HandleBuildingStateChanged(uint32_t buildingTypeId);
  void OnSearchCaveAns(AnswerToken<protocol::cave::ProtoSearchCaveAns>& token);
  void OnCaveInfoAns(AnswerToken<protocol::cave::ProtoGetCaveInfoAns>& token);
  void OnGetCaveInfo(const protocol::cave::ProtoGetCaveInfoAns& info);
  void HandleNewMonsterInCave(const Shared<protocol::cave::ProtoGetCaveInfoAns>& info);
  /// Of a monster that is just found, the server still has to say that it stays.
  void HandleCaveState(const Ref<MonsterData>& monster, std::optional<RewardInCave> reward, bool isConfirmed);
  void HandleKicked(AnswerToken<protocol::world::ProtoKickMonsterAns>& token);

  const Ref<CaveService> _caveService;
  const Ref<CommandsRepository> _commandsRepository;
  /// A search has found it, and the server is still to confirm it; 0 for none.
  uint32_t _waitingConfirmationMonsterId = 0;
};

}  // namespace world
