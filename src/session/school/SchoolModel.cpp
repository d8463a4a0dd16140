/*
 * Holds what is known of one mage school, gives access to the static data behind it, and lets go
 * of its spells, modifiers and discounts on disposal.
 */
#include "session/school/SchoolModel.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "session/managers/DiscountsManager.h"

SchoolModel::SchoolModel(Ref<UserData> user, Ref<UserData> loggedUser)
    : OwnedModel(std::move(user), std::move(loggedUser)),
      _dictProvider(Game::Instance()->Get<IDictProvider>()) {}

SchoolModel::~SchoolModel() = default;

void SchoolModel::Dispose() {
  Modifiers.clear();
  Spells.clear();
  // Own references are dropped before the base class disposes of its part.
  DiscountHandler = nullptr;
  OwnedModel::Dispose();
}

double SchoolModel::LearnCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dict(), "learn_cancel_recoil");
}
