/*
 * Holds what can be chosen at registration and what has been chosen, and checks names against a
 * pattern from the dictionary.
 */
#include "player/registration/RegisterModel.h"

#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "session/login/Auth.h"
#include "session/login/GameResolver.h"

// The members are set in the order of their declaration, and later ones read earlier ones: Game
// has to come before the rest and Dict before _nickPattern.
RegisterModel::RegisterModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      Game(std::move(game)),
      GameResolver(Game->Application().GameResolver()),
      RegistrationProvider(&Game->Application().Auth()->LoggedManager()),
      Dict(Game->Get<IDictProvider>()),
      _nickPattern(DictExt::GetStringParameter(Dict->D(), "valid_nick_pattern")) {
  try {
    // The dot matches line breaks, too.
    _nickRegex.emplace("(?s)" + _nickPattern);
  } catch (const std::invalid_argument& fault) {
    Debug::LogWarning("Names can't be checked: {0}", fault.what());
  }
}

void RegisterModel::Dispose() {
  Cults.clear();
  GendersByCults.clear();
  CurrentApr = nullptr;
  CurrentNick.clear();
  PossibleNicks.clear();
  AbstractModel::Dispose();
}

const std::vector<Row<protocol::dic::AprDic>>& RegisterModel::CurrentGenderAprs() const {
  // Static, so that the reference returned for an unknown cult stays valid after the call.
  static const std::vector<Row<protocol::dic::AprDic>> NONE;
  const auto found = GendersByCults.find(CurrentCult);
  return found == GendersByCults.end() ? NONE : found->second;
}
