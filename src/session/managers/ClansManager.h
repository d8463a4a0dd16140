#pragma once

#include <string>
#include <vector>

#include "data/tables/Row.h"
#include "framework/app/GameManager.h"
#include "session/clans/ClansEvents.h"

class BalancePayer;
class ClansModel;
class IBalanceSource;
class Money;
class UserData;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class ClanCultDic;
class CultDic;
}  // namespace protocol::dic
namespace world {
class ClanData;
}

/// The player's own clan, and the windows about clans. What several features read of it stands in `Model()`.
class ClansManager : public GameManager {
 public:
  using GameManager::GameManager;
  ~ClansManager() override;

  /// Of the window about a clan.
  enum class Tab : uint32_t {
    INFO = 0,
    MEMBERS = 1,
    WARS = 2,
    RESUMES = 3,
    TREASURY = 4,
    SQUAD = 5,
    CLASS = 6,
  };

  /// None before the start, and in a game without a player.
  const Ref<ClansModel>& Model() const { return _model; }
  /// Always there.
  const Ref<ClansEvents>& Events() const { return _events; }

  /// The player's clan, 0 if there is none.
  uint64_t OwnClanId() const;
  bool IsHead() const;
  uint32_t ZigguratLevel() const;
  /// 0 without a clan.
  uint32_t LeagueId() const;

  /// The purse itself, which tells of each change; none without a clan.
  Ref<IBalanceSource> Treasury() const;
  /// The treasury for prices and their buttons: one for as long as the game runs, whatever clan that is. Who
  /// presses what it can't pay is led to the deposit. None before the start.
  Ref<BalancePayer> Payer() const;
  /// What the clan owes; all zero without a debt.
  protocol::ResourceSet CreditDebt() const;
  /// It has been paid back.
  void ForgetCreditDebt();
  /// Asks for the treasury anew, as after a war: nobody is told but who looks again.
  virtual void UpdateTreasury() {}

  /// For a player without a clan the way into one.
  virtual void ShowClanOfficeWindow() { NotBuilt(__func__); }
  virtual void ShowClanInfoWindow(uint64_t /*clanId*/, Tab) { NotBuilt(__func__); }
  /// So that the player puts in what it lacks.
  virtual void OpenClanTreasury(const Money& /*lacking*/) { NotBuilt(__func__); }
  /// A dialog that tells who a clan is, and leads to its isle and to its window.
  virtual void ShowClanInfoPopupWindow(const Ref<world::ClanData>&) { NotBuilt(__func__); }
  /// Asks before a member of the own clan is sent away.
  virtual void ShowKickMemberConfirmationWindow(const Ref<UserData>&) { NotBuilt(__func__); }

  /// The player has just got a clan.
  virtual void AssignClanToUser() {}
  /// He has left his own.
  virtual void DissociateClanFromUser() {}

  // A clan takes in one cult, or a whole hand: the right one has the cults 1 to 3, the left one 4 to 6.

  /// "" for what the static data lacks.
  std::string GetClanCultAssetId(uint32_t cultId, uint32_t clanFlags) const;
  /// Of a cult itself, or those of a hand. Empty for what is neither.
  std::vector<Row<protocol::dic::CultDic>> GetCultsByClan(uint32_t clanCultId) const;
  /// The hand to which the cult belongs.
  Row<protocol::dic::ClanCultDic> GetFractionByCult(const protocol::dic::CultDic& cult) const;

 protected:
  /// `BuildModel` comes first in a body's own, and the base's `End` last.
  void Start() override;
  void End() override;
  void BuildModel();

 private:
  Dicts Dict() const;

  Ref<ClansModel> _model;
  const Ref<ClansEvents> _events = Make<ClansEvents>();
};
