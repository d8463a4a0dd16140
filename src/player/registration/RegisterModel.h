#pragma once

#include <map>
#include <vector>

#include "data/tables/DictExt.h"
#include "engine/text/Pattern.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class GameResolver;
class IDictProvider;
class IGame;
class IRegistrationProvider;
namespace protocol::auth2 {
enum RegisterCmd_Result : int;
}

/// Who somebody without an account wants to be, and what he can choose from.
class RegisterModel final : public AbstractModel {
 public:
  /// The hand's row among the guide's pointers.
  static constexpr uint32_t PointerId = 3;

  RegisterModel(Ref<IGame> game, Ref<UserData> user);
  void Dispose() override;

  /// Of the chosen cult; empty without one.
  const std::vector<Row<protocol::dic::AprDic>>& CurrentGenderAprs() const;
  const std::string& NickPattern() const { return _nickPattern; }
  bool IsValidNick() const { return !_nickRegex || _nickRegex->IsMatch(CurrentNick); }

  Ref<IGame> Game;
  Ref<::GameResolver> GameResolver;
  Ref<IRegistrationProvider> RegistrationProvider;
  Ref<IDictProvider> Dict;

  /// Those that somebody can begin with.
  std::vector<Row<protocol::dic::CultDic>> Cults;
  std::map<uint32_t, std::vector<Row<protocol::dic::AprDic>>> GendersByCults;
  uint32_t CurrentCult = 0;
  Row<protocol::dic::AprDic> CurrentApr;
  std::string CurrentNick;
  /// What the server has suggested last.
  std::vector<std::string> PossibleNicks;
  bool IsRegisterProcessing = false;

 private:
  std::string _nickPattern;
  /// None if the pattern can't be read: then the server decides.
  std::optional<Pattern> _nickRegex;
};

class RegisterEvents final : public AbstractMVCEvents {
 public:
  Event<> NickGeneratedEvent;
  /// Whether the player can register now has changed.
  Event<> ReadinessChangedEvent;
  Event<> RegistrationProcessCompleteEvent;
  /// With other names, and why this one won't do.
  Event<const std::vector<std::string>&, protocol::auth2::RegisterCmd_Result> InvalidNickErrorEvent;
};
