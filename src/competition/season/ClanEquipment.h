#pragma once

#include <map>
#include <set>

#include "data/tables/Row.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class ArtifactData;
class ColossusService;
class UserCacheBasicInfo;
class WorldAxisModel;
namespace protocol::clans {
class ProtoUserLeftClanEvt;
}
namespace protocol::colossus {
class ProtoGetDollArtsAns;
}
namespace protocol::dic {
class DollsInfoDic;
}
namespace protocol::main {
class ProtoStackableChangesAns;
}

/// What the dolls of the clan's members wear. All of it belongs to the clan's golem.
class ClanEquipmentModel final : public AbstractModel {
 public:
  using Artifacts = std::vector<Ref<ArtifactData>>;
  struct DollArtifacts {
    uint64_t DollId = 0;
    Artifacts Artifacts;
  };
  class DollsOwner final : public Object {
   public:
    Artifacts AllArtifacts() const;
    /// Of this doll; 0 for all.
    Artifacts ArtifactsOf(uint64_t dollId) const;

    Ref<::UserData> UserData;
    /// In the order in which the server tells them.
    std::vector<DollArtifacts> Dolls;
  };
  using Answer = Shared<protocol::colossus::ProtoGetDollArtsAns>;

  /// `golem`: none while the clan has none.
  ClanEquipmentModel(Ref<UserData> user, Ref<UserData> golem, Ref<WorldAxisModel> season);
  ~ClanEquipmentModel() override;

  /// The dolls as which one may fight.
  const std::vector<Row<protocol::dic::DollsInfoDic>>& Dolls() const;
  /// Members of the clan, but for those who have left it meanwhile.
  const std::vector<Ref<DollsOwner>>& DollOwners() const { return _owners; }

  /// `users` knows all whom the answer names.
  void PopulateUsers(const Answer& answer, const std::vector<Ref<UserData>>& users);
  void TakeOff(uint64_t userId, const std::vector<uint64_t>& dollIds);
  void RemoveUser(uint64_t userId);

 private:
  const Ref<UserData> _golem;
  const Ref<WorldAxisModel> _season;
  std::vector<Ref<DollsOwner>> _owners;
  std::set<uint64_t> _removedUsers;
};

class ClanEquipmentEvents final : public AbstractMVCEvents {
 public:
  /// Who there is.
  Event<> DollArtifactsRequestedEvent;
  /// What they wear.
  Event<> DataChangedEvent;
};

class ClanEquipmentController final : public AbstractController<ClanEquipmentModel, ClanEquipmentEvents> {
 public:
  ClanEquipmentController(Ref<ClanEquipmentModel> model, Ref<ClanEquipmentEvents> events);
  ~ClanEquipmentController() override;

  /// Back into the golem's chest.
  void TakeOffArtifacts(uint64_t userId, const std::vector<uint64_t>& dollIds);

 private:
  void HandleRun() override;
  void HandleRequestsDropped() override { _isTakingOff = false; }
  void HandleLoggedInAgain() override { GetDollArtifacts(); }

  void GetDollArtifacts();
  void HandleDollArtifacts(AnswerToken<protocol::colossus::ProtoGetDollArtsAns>& token);
  void HandleUsers(int64_t index, const std::vector<Ref<UserData>>& users,
                   const ClanEquipmentModel::Answer& answer);
  void HandleTakenOff(AnswerToken<protocol::main::ProtoStackableChangesAns>& token, uint64_t userId,
                      const std::vector<uint64_t>& dollIds);
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);

  const Ref<ColossusService> _service;
  const Ref<UserCacheBasicInfo> _users;
  bool _isTakingOff = false;
};
