#include "player/linking/AccountLinkerModel.h"

#include "app/signin/SigninRecord.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"

AccountLinkerModel::AccountLinkerModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}
AccountLinkerModel::~AccountLinkerModel() = default;

void AccountLinkerModel::Dispose() {
  CurrentAdditionalUsers.clear();
  CurrentSelectedUser = nullptr;
  CurrentCode.clear();
  CodeRecord = nullptr;
  _game = nullptr;
  AbstractModel::Dispose();
}
