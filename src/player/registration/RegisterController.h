#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/OpToken.h"
#include "player/registration/RegisterModel.h"

class Auth2Service;
namespace protocol::auth2 {
class GetPossibleNicksCmd_Ans;
}

/// Whoever registers a player by the same rules.
class IRegistration {
 public:
  virtual Ref<RegisterModel> Model() const = 0;
  virtual void HandleRegisterResult(int result) = 0;
  /// The player has an account: his own game begins.
  virtual void Complete() = 0;

 protected:
  ~IRegistration() = default;
};

/// Suggests names and registers the player. It works on a line of its own, opened when it runs: what came
/// before needed a session, and here there is none.
class RegisterController final : public AbstractController<RegisterModel, RegisterEvents>,
                                 public IRegistration {
 public:
  RegisterController(Ref<RegisterModel> model, Ref<RegisterEvents> events);

  Ref<RegisterModel> Model() const override { return AbstractController::Model(); }
  /// The line is open, and no request under way.
  bool IsReady() const;

  void SetNick(const std::string& nick) { Model()->CurrentNick = nick; }
  void GenerateNick();
  void Register();

  void HandleRegisterResult(int result) override;
  void Complete() override;

 private:
  using NicksToken = AnswerToken<protocol::auth2::GetPossibleNicksCmd_Ans>;

  void HandleRun() override;
  void HandleStop() override;
  Ref<NicksToken> AskForNicks(const std::string& nick);
  void PrepareData();
  Task<> AskForFirstNick();
  void OnNickGenerated(NicksToken& token);
  bool TryRequestRegisterProcessing(const std::string& nick, uint32_t aprId);
  void OnRegisterResult(int result);
  void HandleInvalidNickError(int result);
  void HandleOtherNicks(NicksToken& token, int result);
  void HandleConnectionState();

  const Ref<Auth2Service> _authService;
};
