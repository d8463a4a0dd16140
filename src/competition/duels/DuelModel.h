#pragma once

#include <optional>

#include "data/skills/Skills.h"
#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/time/BackTime.h"

class UserData;
namespace protocol::dic {
class DuelTypesDict;
class RequirementDic;
}  // namespace protocol::dic
namespace protocol::duel {
class DuelStateInfo;
class ProtoGetDuelsInfoAns_DuelInfo;
}  // namespace protocol::duel

/// Who challenges, as the player sees it.
enum class DuelState { UNKNOWN_STATE = 0, ATTACKER = 1, DEFENDER = 2 };

class DuelEvents final : public AbstractMVCEvents {
 public:
  /// Both players' skills are known.
  Event<> SkillsRequestedEvent;
  /// What the duel costs and brings is known.
  Event<> DuelInfoRequestedEvent;
  /// Somebody attacks the player, who may still pay him off.
  Event<Shared<protocol::duel::DuelStateInfo>> AttackedEvent;
  /// A duel is announced or paid off: what was shown before it is over.
  Event<> CloseViewEvent;
  /// The server knows of no duel: nobody attacks the player any more.
  Event<> DuelOverEvent;
};

/// Duels between two players: the one that is looked at, and the one that has been announced.
class DuelModel final : public AbstractModel {
 public:
  struct DuelUserData {
    Ref<UserData> Data;
    /// Once the server has told them.
    std::optional<SkillCollection> Skills;
  };
  /// What the server offers against this opponent.
  struct DuelData {
    Row<protocol::dic::DuelTypesDict> DuelTypeDic;
    Shared<const protocol::duel::ProtoGetDuelsInfoAns_DuelInfo> DuelInfo;
  };

  DuelModel(Ref<UserData> user, Dicts dicts);
  ~DuelModel() override;

  const Dicts& Dict() const { return _dicts; }

  DuelUserData Player;
  /// Without data before the first.
  DuelUserData Opponent;
  /// Nothing is known of him yet.
  void SetOpponent(Ref<UserData> opponent);
  uint64_t OpponentId() const;

  /// None before the answer, and for a kind that the static data lacks.
  std::optional<DuelData> CurrentDuel;
  void CreateDuel(Shared<const protocol::duel::ProtoGetDuelsInfoAns_DuelInfo> info);
  /// What attacking him or paying him off asks for, at this duel's price; none without such a row.
  Shared<protocol::dic::RequirementDic> RequirementOf(DuelState state) const;

  /// Until it is fought or paid off.
  Shared<protocol::duel::DuelStateInfo> Announced;
  /// Until its fight begins.
  Ref<BackTime> Backtimer = Make<BackTime>(0);

 private:
  Dicts _dicts;
};
