/*
 * Keeps both players and the duel offered between them, and works out what attacking or paying off
 * costs. An opponent has to be set before his duel is created, because setting one discards the
 * duel at hand. Prices are derived anew on each call from a static row and the server's
 * coefficient.
 */
#include "competition/duels/DuelModel.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "engine/Rounding.h"
#include "framework/app/Game.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModDuel.pb.h"
#include "session/requirements/RequirementsManager.h"

using protocol::dic::DuelTypesDict;
using protocol::dic::RequirementDic;

DuelModel::DuelModel(Ref<UserData> user, Dicts dicts) : AbstractModel(user), _dicts(std::move(dicts)) {
  Player.Data = std::move(user);
}
DuelModel::~DuelModel() = default;

void DuelModel::SetOpponent(Ref<UserData> opponent) {
  // The whole struct is replaced, so the skills of the previous opponent go with him.
  Opponent = {.Data = std::move(opponent)};
  CurrentDuel.reset();
}
uint64_t DuelModel::OpponentId() const { return Opponent.Data ? Opponent.Data->UserId() : 0; }

void DuelModel::CreateDuel(Shared<const protocol::duel::ProtoGetDuelsInfoAns_DuelInfo> info) {
  // Cleared before the search, so that an unknown kind leaves no duel instead of the previous one.
  CurrentDuel.reset();
  const auto& types = _dicts->duel_types();
  if (const auto type = std::ranges::find(types, info->type_id(), &DuelTypesDict::type_id);
      type != types.end()) {
    CurrentDuel = {PartOf(_dicts, *type), std::move(info)};
  }
}

Shared<RequirementDic> DuelModel::RequirementOf(DuelState state) const {
  if (!CurrentDuel) {
    return {};
  }
  const auto& [type, info] = *CurrentDuel;
  // Every state but ATTACKER is priced as a payoff, UNKNOWN_STATE included.
  const bool isAttack = state == DuelState::ATTACKER;
  const auto row = Game::Instance()->Get<RequirementsManager>()->GetRequirementDic(
      isAttack ? type->attack_requirement_id() : type->payoff_requirement_id());
  if (!row) {
    return {};
  }
  // The price is multiplied in a copy, as the row is shared. Multiplied in place, a price of 100
  // with a coefficient of 1.5 would be 150 at the first call and 225 at the second.
  const auto requirement = std::make_shared<RequirementDic>(*row);
  const float coefficient = isAttack ? info->attack_price_coef() : info->payoff_price_coef();
  ResourceSetExt::Multiply(*requirement->mutable_price(), ToDecimal(coefficient));
  return requirement;
}
