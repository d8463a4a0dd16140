#pragma once

#include <functional>

#include "clans/fight/ClanCombatModel.h"
#include "combat/core/CombatController.h"

class ClanWarsService;
namespace protocol {
class ClanInfo;
}
namespace protocol::combat {
class ProtoJoinToCombatAns;
}
namespace protocol::clanWar {
class ProtoClanWarCompleteEvt;
class ProtoJoinClanCombatAns;
}  // namespace protocol::clanWar

/// Leads the player from the edge of the fight into it, and keeps both rows in step with the server's.
class ClanCombatController final
    : public ModeController<CombatController, ClanCombatModel, ClanCombatEvents> {
 public:
  ClanCombatController(Ref<ClanCombatModel> model, Ref<ClanCombatEvents> events, Ref<ICombatService> service,
                       Ref<ClanWarsService> clanWarsService);

  /// He fights, from the present turn on. Once is enough.
  void TryRequestCombat();
  /// He watches no more.
  void Exit();
  void NotifyShowViewProcessComplete() override;

 private:
  void RequestFight() override;
  void HandleRequestsDropped() override;
  void AddCombatServiceEventsHandlers() override;
  void HandleJoinToCombatInfoChanged() override;
  void HandleSwitchTurn(const Shared<protocol::combat::ProtoSwitchTurnEvt>& message) override;
  bool IsOtherPlayer(const protocol::combat::ProtoPlayerActionEvt& action) const override;
  void HandleGameOver(const Shared<protocol::combat::ProtoCombatCompleteEvt>& message) override;
  void HandleGameOverInfoChanged(const GameOverData& gameOver) override;

  void HandleWatched(AnswerToken<protocol::combat::ProtoJoinToCombatAns>& token);
  void HandleAllowedIn(AnswerToken<protocol::clanWar::ProtoJoinClanCombatAns>& token);
  void HandleSteppedIn(OpToken<>& token);
  void Join(const Shared<protocol::combat::JoinToCombatInfo>& info);
  void SetGlobalTimeout(const protocol::combat::JoinToCombatInfo& info);

  void HandlePlayerAdded(const Shared<protocol::combat::ProtoPlayerAddedEvt>& news);
  void HandlePlayerRemoved(const Shared<protocol::ProtoDefaultUserCmd>& news);
  void RemovePlayer(uint64_t userId);
  void HandleClanWarComplete(const Shared<protocol::clanWar::ProtoClanWarCompleteEvt>& news);
  /// Whoever only watches leaves when the war is over, or isn't that of his clan any more.
  void HandleWarChanged();
  Shared<protocol::ClanInfo> EnemyClan() const;

  /// Between the answer and the scene nobody hears what happens on the field: it is told again then.
  void KeepNews();
  template <auto EVENT>
  void Keep();
  template <auto EVENT, class News>
  void HandleEarlyNews(const News& news);

  Ref<ClanWarsService> _clanWarsService;
  Subscriptions _early;
  std::vector<std::function<void()>> _earlyNews;
};
