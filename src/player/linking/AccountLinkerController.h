#pragma once

#include "framework/AbstractController.h"
#include "framework/OpToken.h"
#include "player/linking/AccountLinkerModel.h"

class Auth2Service;
class IPlatformSigninProvider;
struct ConnectionState;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::auth2 {
class GetPossibleNicksCmd_Ans;
class LoginCmd_Ans;
class OTPCodeGetCmd_Ans;
class OTPTokenGenCmd_Ans;
}  // namespace protocol::auth2

/// Takes a player along to another device: by a code, or by the platform's account.
///
/// Whoever goes on as another player logs in as him, and the game begins anew.
class AccountLinkerController : public AbstractController<AccountLinkerModel, AccountLinkerEvents> {
 public:
  AccountLinkerController(Ref<AccountLinkerModel> model, Ref<AccountLinkerEvents> events);

  void RequestGetCode();
  void RequestSetCode(const std::string& code);
  void RequestSetResolvedUserId(const Ref<UserData>& user);
  void RequestSigninToTargetProvider();
  /// Makes the platform's account the player's.
  void StartRegisterProcess(const std::string& nick, uint32_t aprId);
  /// Back to the account that the player had before.
  void FailSigninToTargetProvider();

 protected:
  void HandleRun() override;
  void HandleStop() override;
  void HandleRequestsDropped() override;

 private:
  void HandleCode(AnswerToken<protocol::auth2::OTPCodeGetCmd_Ans>& token);
  void HandleCodeSet(AnswerToken<protocol::auth2::OTPTokenGenCmd_Ans>& token);

  void ResolveAdditionalUsers();
  void HandleUserInfoUpdated();
  void HandleAdditionalUsers(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleOwnUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token);

  void HandleUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<UserData>& user);
  void HandleReconnected(const Ref<UserData>& user);
  void HandleLoggedInAs(const protocol::auth2::LoginCmd_Ans& answer, const Ref<UserData>& user);

  void HandleConnectionState(const ConnectionState& state);
  void HandleTargetProvider(IPlatformSigninProvider& provider);
  void HandleTargetLogin(const protocol::auth2::LoginCmd_Ans& answer);
  void HandleRegistered(int result, const std::string& nick, uint32_t aprId);
  void HandleOtherNicks(AnswerToken<protocol::auth2::GetPossibleNicksCmd_Ans>& token, const std::string& nick,
                        uint32_t aprId);
  void HandleTargetLinked();

  const Ref<Auth2Service> _authService;
  bool _isResolving = false;
  /// Empty once the server has answered.
  std::string _sentCode;
};
