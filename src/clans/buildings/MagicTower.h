#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"
#include "session/school/SchoolSpellData.h"
#include "world/clan/ClanIsle.h"

class DiscountsManager;
class MagicTowerService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::magicTower {
class ProtoAccelerateLearnSpellAns;
class ProtoLearnSpellAcceleratedEvt;
class ProtoLearnSpellCanceledEvt;
class ProtoLearnSpellFinishedEvt;
class ProtoLearnSpellStartedEvt;
class ProtoSpellActionExpiredEvt;
class ProtoSpellUsedEvt;
class ProtoStartLearnSpellAns;
}  // namespace protocol::magicTower
namespace protocol::school {
class ProtoGetSchoolInfoAns;
}

/// A spell of the clan: its treasury pays what the next level costs by itself.
class ClanSchoolSpellData final : public SchoolSpellData {
 public:
  using SchoolSpellData::SchoolSpellData;

  protocol::ResourceSet LearnPrice() const override;
  double PriceCoef() const override;
};

/// What the clan's tower knows. `User()` is who plays.
class MagicTowerModel final : public AbstractModel {
 public:
  MagicTowerModel(Ref<UserData> user, Ref<world::ClanIsle> clanIsle);
  ~MagicTowerModel() override;
  void Dispose() override;

  const Dicts& Dict() const;
  const Ref<world::ClanIsle>& ClanIsle() const { return _clanIsle; }
  /// What share of the price comes back when a spell is given up.
  double LearnCancelRecoilCoeff() const;
  protocol::ResourceSet GetCancelImproveMoneyBack(const SchoolSpellData& spell) const;

  void PopulateSpells(const protocol::school::ProtoGetSchoolInfoAns& answer);
  /// None for one that the clan doesn't have.
  Ref<ClanSchoolSpellData> Spell(uint32_t spellId) const;

  /// In the server's order; empty before it has told of them.
  std::vector<Ref<ClanSchoolSpellData>> Spells;
  Ref<DiscountsManager> DiscountHandler;

 private:
  Ref<world::ClanIsle> _clanIsle;
};

class MagicTowerEvents final : public AbstractMVCEvents {
 public:
  Event<> TowerInfoRequestedEvent;
  // With the spell's id.
  Event<uint32_t> SpellUpdated;
};

/// Learns the clan's spells and casts them, for the treasury's money. They change once the server tells it.
class MagicTowerController final : public AbstractController<MagicTowerModel, MagicTowerEvents> {
 public:
  MagicTowerController(Ref<MagicTowerModel> model, Ref<MagicTowerEvents> events);
  ~MagicTowerController() override;

  void GetMagicTowerInfo();
  // What the treasury lacks the player is asked to put in, and nothing is sent. While one payment is under
  // way, no other is sent.

  void StartLearnSpell(uint32_t spellId);
  void AccelerateLearnSpell(uint32_t spellId);
  void UseSpell(uint32_t spellId);
  void CancelLearnSpell(uint32_t spellId);

 private:
  using InfoToken = AnswerToken<protocol::school::ProtoGetSchoolInfoAns>;

  void HandleRun() override;
  void RequestFirstData() override { GetMagicTowerInfo(); }

  /// False if the treasury can't pay, which the player has been told, or is paying just now.
  bool CanPay(const protocol::ResourceSet& price) const;

  /// None once it has been learnt, or given up.
  Ref<ClanSchoolSpellData> LearningSpell(uint32_t spellId) const;

  void HandleInfo(InfoToken& token);
  void HandleLearnAnswer(AnswerToken<protocol::magicTower::ProtoStartLearnSpellAns>& token,
                         const Ref<ClanSchoolSpellData>& spell);
  void HandleAccelerateAnswer(AnswerToken<protocol::magicTower::ProtoAccelerateLearnSpellAns>& token);
  void HandleUseAnswer(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<ClanSchoolSpellData>& spell);

  void HandleStarted(const Shared<protocol::magicTower::ProtoLearnSpellStartedEvt>& news);
  void HandleAccelerated(const Shared<protocol::magicTower::ProtoLearnSpellAcceleratedEvt>& news);
  void HandleCanceled(const Shared<protocol::magicTower::ProtoLearnSpellCanceledEvt>& news);
  void HandleFinished(const Shared<protocol::magicTower::ProtoLearnSpellFinishedEvt>& news);
  void HandleLearnt(InfoToken& token, uint32_t spellId);
  void HandleUsed(const Shared<protocol::magicTower::ProtoSpellUsedEvt>& news);
  void HandleExpired(const Shared<protocol::magicTower::ProtoSpellActionExpiredEvt>& news);
  void SetLeft(uint32_t spellId, uint64_t milliseconds);
  void SetActionLeft(uint32_t spellId, uint64_t milliseconds);

  Ref<MagicTowerService> _service;
};
