#pragma once

#include <string>
#include <vector>

#include "data/rewards/RewardData.h"
#include "data/tables/Row.h"

class IUserInfoWrapper;
class UserData;
namespace protocol::blitz_tournaments {
class ProtoGetTournamentListAns_TournamentListItem;
}
namespace protocol::consts {
enum Resources : int;
}
namespace protocol::dic {
class BlitzTournamentsDic;
class TournamentDic;
}  // namespace protocol::dic
namespace protocol::tournaments {
class TournamentInfo;
}

class ITournament {
 public:
  virtual uint32_t TypeId() const = 0;

 protected:
  ~ITournament() = default;
};

/// A tournament as the server tells of it, with its row of the static data.
class TournamentData final : public Object, public ITournament {
 public:
  /// Empty if the static data has no such tournament.
  static Ref<TournamentData> Create(Shared<protocol::tournaments::TournamentInfo> tournament,
                                    const Dicts& dicts, IUserInfoWrapper& users);
  TournamentData();
  ~TournamentData() override;

  uint32_t TypeId() const override;
  /// Of its state: "Bets are being placed".
  std::string GetTournamentStatusLocalization() const;

  Row<protocol::dic::TournamentDic> Dic;
  Shared<protocol::tournaments::TournamentInfo> Info;
  /// Empty if there is none.
  Ref<UserData> PreviousWinnerData;
  std::vector<RewardData> WinnerRewards;
  /// In which bets are placed.
  protocol::consts::Resources BetResource{};
};

class BlitzTournamentData final : public Object, public ITournament {
 public:
  /// Empty if the static data has no such tournament.
  static Ref<BlitzTournamentData> Create(
      const protocol::blitz_tournaments::ProtoGetTournamentListAns_TournamentListItem& item,
      const Dicts& dicts);
  BlitzTournamentData();
  ~BlitzTournamentData() override;

  uint32_t TypeId() const override;

  Row<protocol::dic::BlitzTournamentsDic> Dic;
  std::vector<RewardData> Rewards;
};
