/*
 * Keeps what the server last told of the helper's items and works out from it what is done, which
 * rewards are left and why he can't begin. SetInfo replaces the info and the current item
 * together; the other methods only read them, along with the user's account and the drop list.
 */
#include "items/assistants/ManufactureAssistModel.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/ArtifactDropManager.h"

using enum ManufactureAssistModel::StartFailDisassembleReasons;

// The info starts as an empty message, so Info() can be read before the server has answered.
ManufactureAssistModel::ManufactureAssistModel(BaseAssistant::Row dic,
                                               const protocol::AssistantStatus& status, Ref<UserData> user)
    : BaseAssistantModel(std::move(dic), status, std::move(user)), _info(std::make_shared<InfoMessage>()) {}
ManufactureAssistModel::~ManufactureAssistModel() = default;

void ManufactureAssistModel::SetInfo(const InfoMessage& info) {
  _info = std::make_shared<InfoMessage>(info);
  // The old object is set aside until the new one is known, as both may be the same.
  const auto before = std::exchange(_artifact, {});
  if (!info.dismantle_slots().empty()) {
    // The item's object changes its record.
    const auto record = std::make_shared<protocol::ArtifactInfo>(info.dismantle_slots(0));
    _artifact = Game::Instance()->Get<CacheManager>()->Artifacts()->GetArtifact(record, User());
    _artifact->SlotType = InventorySlotType::MANUFACTURE_ASSISTANT;
  }
  // Reset only if it is no longer with him and still marked so. An item that has since gone back
  // to the inventory may carry another slot type, which must stay.
  if (before && before != _artifact && before->SlotType == InventorySlotType::MANUFACTURE_ASSISTANT) {
    before->SlotType = InventorySlotType::UNKNOWN;
  }
}

Ref<AccountData> ManufactureAssistModel::Account() const {
  return User()->Accounts()->TryGetAccount(protocol::dic::AccountDic::MANUFACTURE_ACCOUNT);
}

// What is left of a pile is its current durability: 20 at the start and 15 left make 5 done. With
// no item there, the whole total counts as done.
double ManufactureAssistModel::TotalStackSize() const {
  double size = _info->total_stack_size();
  for (const auto& item : _info->dismantle_slots()) {
    size -= ValueAt(item.skills().art_skills(), protocol::consts::ART_SKILL_CURRENT_DURABILITY);
  }
  return size;
}

ManufactureAssistModel::Items ManufactureAssistModel::Drop() const {
  // That keeps what it had if the server tells of nothing new.
  Items drop =
      Game::Instance()->Get<ArtifactDropManager>()->Controller()->GetDrop(protocol::main::MANUFACTURE);
  // An artifact stays only if the info names its id too, so rewards that the info no longer has
  // aren't shown from an older drop.
  std::erase_if(drop, [this](const auto& artifact) {
    return std::ranges::find(_info->reward_slots(), artifact->ArtifactId(),
                             &protocol::ArtifactInfo::art_id) == _info->reward_slots().end();
  });
  return drop;
}

ManufactureAssistModel::StartFailDisassembleReasons ManufactureAssistModel::CheckStartDisassembleCommon()
    const {
  // The first obstacle wins: without an account and without an item the answer is ACCOUNT_EXPIRED.
  return !Account()        ? ACCOUNT_EXPIRED
         : !_artifact      ? NO_ARTIFACT_IN_SLOT
         : !Drop().empty() ? REQUIRED_PICKUP_DROP
                           : UNKNOWN;
}

ManufactureAssistModel::StartFailDisassembleReasons ManufactureAssistModel::CheckStartDisassemblePart()
    const {
  const auto reason = CheckStartDisassembleCommon();
  // Asked last, because only a passed common check ensures that there is an item to ask.
  return reason == UNKNOWN && !_artifact->IsStackable() ? IS_NO_STACKABLE : reason;
}
