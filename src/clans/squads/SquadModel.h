#pragma once

#include "clans/info/ClanInfoModel.h"
#include "data/tables/DictWrappers.h"
#include "session/season/WorldAxisModel.h"

namespace protocol::colossus {
class PartyInfo;
class PartySlot;
}  // namespace protocol::colossus
namespace protocol::dic {
class ColossusSlotsInfoDic;
}

/// The clan's squads for the season of the colossi.
class SquadModel final : public AbstractModel {
 public:
  /// More places no squad can have.
  static constexpr size_t MAX_SLOTS = 7;
  using SlotRows = std::vector<Row<protocol::dic::ColossusSlotsInfoDic>>;

  /// A place that a squad has.
  struct ColossusPartySlot {
    uint32_t SlotId = 0;
    uint64_t UserId = 0;
    std::string Nick;
    /// Who stands there; none in a free one.
    Ref<UserData> DollUser;
    bool MyDoll = false;
  };
  struct PartyData {
    uint32_t PartyId = 0;
    WorldAxisModel::Party PartyInfoDic;
    std::vector<ColossusPartySlot> Slots;
  };
  using PartyInfos = google::protobuf::RepeatedPtrField<protocol::colossus::PartyInfo>;

  SquadModel(Ref<UserData> user, Ref<::ClanInfoModel> clanInfoModel, Ref<::WorldAxisModel> worldAxisModel,
             Ref<IUserInfoWrapper> users);
  ~SquadModel() override;

  const Dicts& Dict() const { return _worldAxisModel->Dict(); }
  const Ref<::ClanInfoModel>& ClanInfoModel() const { return _clanInfoModel; }
  const Ref<::WorldAxisModel>& WorldAxisModel() const { return _worldAxisModel; }
  /// What each place of a squad costs, in their order; empty for those that there can't be.
  const SlotRows& Slots() const { return _slots; }
  /// By their ids; what is rented later stands behind.
  const std::vector<PartyData>& Parties() const { return _parties; }
  /// Of the doll as which the player fights; none without one.
  Ref<AprDicWrapper> LookOfClass() const;
  /// The player's own; null without one.
  const PartyData* OwnParty() const;

  void PopulateParties(const PartyInfos& parties);
  /// Only what has changed, down to the single places.
  void ParsePartyChanges(const PartyInfos& changes);

 private:
  ColossusPartySlot MakeSlot(const protocol::colossus::PartySlot& slot) const;
  PartyData MakeParty(const protocol::colossus::PartyInfo& party) const;

  const Ref<::ClanInfoModel> _clanInfoModel;
  const Ref<::WorldAxisModel> _worldAxisModel;
  const Ref<IUserInfoWrapper> _users;
  SlotRows _slots;
  std::vector<PartyData> _parties;
};

class SquadEvents final : public AbstractMVCEvents {
 public:
  SquadEvents(Ref<::ClanInfoEvents> clanInfoEvents, Ref<::WorldAxisEvents> worldAxisEvents)
      : ClanInfoEvents(std::move(clanInfoEvents)), WorldAxisEvents(std::move(worldAxisEvents)) {}

  const Ref<::ClanInfoEvents> ClanInfoEvents;
  const Ref<::WorldAxisEvents> WorldAxisEvents;

  /// All squads are there.
  Event<> PartyInfoRequestedEvent;
  /// Some of their places have changed.
  Event<> SlotsChangedEvent;
};
