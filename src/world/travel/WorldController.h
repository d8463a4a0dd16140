#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/CommandsRepository.h"
#include "framework/time/DelayedCall.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"

class ClanIsleService;
class WorldService;
namespace protocol {
class ClanInfo;
}
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns;
}
namespace protocol::clans {
class ProtoUnregisterClanAns;
class ProtoUserLeftClanEvt;
}  // namespace protocol::clans
namespace protocol::colossus {
class ProtoGetColossusInfoAns;
}
namespace protocol::world {
class ProtoGetAnimationsInfoAns;
class ProtoGetMonsterInfoAns;
class ProtoGetUserIsleInfoAns;
class ProtoIsleMonsterInfoChangedEvt;
class ProtoKickMonsterAns;
class ProtoStartAnimationAns;
}  // namespace protocol::world

namespace world {

class AssetsProvider;
class ClanIsle;

/// Decides where the player is on the sky's map. The isles ahead come in chains, which are asked for in time.
/// The present chain stays until a fresh one is there, so that the player always stands somewhere.
class WorldController final : public AbstractController<WorldModel, WorldControllerEvents> {
 public:
  WorldController(Ref<WorldModel> model, Ref<WorldControllerEvents> events,
                  std::vector<Ref<AssetsProvider>> styles);
  ~WorldController() override;

  /// Does nothing on that very isle unless it is to be loaded anew.
  void GoToUserIsle(uint64_t userId, bool force);
  /// Loads it anew, also where the player is on it already.
  void GoToClanIsle(uint64_t clanId);
  /// Does nothing there.
  void GoToAxisIsle();
  /// Loads the player's own isle anew.
  void GoHome();
  /// The isle, of any kind, becomes the current one; the sky flies there, and those that were seen before are
  /// dropped.
  void Enter(const Ref<IIsle>& isle);

  void RequestMonster(uint64_t ownerId);

  // Of the current isle, if it is a player's.

  /// False if it isn't.
  bool TryRequestMonsterForCurrentUserIsle();
  /// Starts the fight. The player has been told why nothing came of it.
  bool TryAttackMonsterFromCurrentIsle();
  void KickMonsterFromCurrentIsle();

  void GetIsleAnimationsInfo();
  void StartAnimation(uint32_t animationId, uint64_t ownerId);
  /// Sends a visitor away from the player's own isle.
  void KickFromIsle(uint64_t userId);

  void Dispose() override;

 private:
  /// A chain of isles that is on its way.
  struct Chain {
    uint64_t FirstUserId = 0;
    /// Takes the place of the present one, and the player goes to its first isle.
    bool IsFresh = false;

    bool operator==(const Chain&) const = default;
  };
  using IslesToken = AnswerToken<protocol::world::ProtoGetUserIsleInfoAns>;
  using ClanIsleToken = AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>;
  using ColossiToken = AnswerToken<protocol::colossus::ProtoGetColossusInfoAns>;

  void HandleRun() override;
  void RequestFirstData() override;
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;
  void HandleStop() override;

  /// The last wish counts.
  void ForgetWishes();
  void RequestChain(const Chain& chain);
  void HandleChain(IslesToken& token, const Chain& chain);
  void HandleChainCancelled();
  /// `seen`: one that is in the sky already and may be told anew.
  void Append(const Shared<protocol::world::ProtoGetUserIsleInfoAns>& answer, const Ref<UserIsle>& seen = {});
  /// After a lost line; the player stays where he is.
  void HandleIsleAnew(IslesToken& token, const Ref<UserIsle>& isle);
  Ref<UserData> RenewOwner(const Shared<UserIsleModel::Information>& information);
  Ref<UserIsle> MakeIsle(const Shared<UserIsleModel::Information>& information, const Ref<UserIsle>& seen);
  void ContinueChain();
  void HandleClanIsle(ClanIsleToken& token);
  void HandleColossi(ColossiToken& token);
  Ref<ClanIsle> MakeClanIsle(const Shared<protocol::ClanInfo>& clan) const;
  /// Behind that isle, as its neighbour; what stands there is asked for at once, since it is seen from here.
  void AppendClanIsle(const Ref<AbstractIsle>& isle, const Shared<protocol::ClanInfo>& next);
  void ClearUserHeap();
  void ClearClanHeap();
  void DropViewed(const Ref<IIsle>& current);
  /// The player's own isle is kept for the next time.
  void Drop(const Ref<UserIsle>& isle);

  void ReloadOwnIsle();
  void HandleTreasuryChanged();
  void HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news);
  void HandleClanUnregistered(const Shared<protocol::clans::ProtoUnregisterClanAns>& answer);

  void HandleMonsterChanged(const Shared<protocol::world::ProtoIsleMonsterInfoChangedEvt>& news);
  void HandleMonstersFlewAway();
  void HandleMonster(AnswerToken<protocol::world::ProtoGetMonsterInfoAns>& token, uint64_t ownerId);
  void HandleKicked(AnswerToken<protocol::world::ProtoKickMonsterAns>& token, uint64_t ownerId);

  void HandleAnimations(AnswerToken<protocol::world::ProtoGetAnimationsInfoAns>& token);
  void HandleAnimationStarted(AnswerToken<protocol::world::ProtoStartAnimationAns>& token,
                              uint32_t animationId);
  void HandleCooldownExpired();

  /// In the evening the world looks different.
  void ScheduleWeather();
  Task<> RescheduleWeather();
  void HandleDictChanged();
  void HandleCloudsChanged(const Ref<SpriteAtlas>& atlas);
  /// The first scene is to have its look.
  Task<> Complete();

  Ref<WorldService> _worldService;
  Ref<ClanIsleService> _clanIsleService;
  /// The first one is that of the clouds.
  std::vector<Ref<AssetsProvider>> _styles;
  Ref<CommandsRepository> _commandsRepository;
  Ref<BackTime::DelayedCall> _weatherScheduler;
  Ref<Routine> _completing;
  Ref<Routine> _rescheduling;
  Ref<IslesToken> _chainToken;
  Ref<ClanIsleToken> _clanToken;
  Ref<ColossiToken> _colossiToken;
  bool _userHasClan = false;
};

}  // namespace world
