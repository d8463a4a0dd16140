#pragma once

#include <vector>

#include "framework/AbstractMVCEvents.h"
#include "items/assistants/BaseAssistant.h"

class AccountData;
class ArtifactData;
namespace protocol::craft {
class ProtoManufactureGetInfoAns;
}

/// What the helper takes apart, and what has come of it so far.
class ManufactureAssistModel final : public BaseAssistantModel {
 public:
  using InfoMessage = protocol::craft::ProtoManufactureGetInfoAns;
  using Items = std::vector<Ref<ArtifactData>>;

  ManufactureAssistModel(BaseAssistant::Row dic, const protocol::AssistantStatus& status, Ref<UserData> user);
  ~ManufactureAssistModel() override;

  /// Which items he has; empty until the server has told it. How far he is says `Status`.
  const InfoMessage& Info() const { return *_info; }
  /// Looks up the object of what lies with him now.
  void SetInfo(const InfoMessage& info);

  /// None while he has nothing.
  const Ref<ArtifactData>& CurrentDismantledArtifact() const { return _artifact; }
  /// None if the player has none now.
  Ref<AccountData> Account() const;
  /// How many of the pile are done.
  double TotalStackSize() const;
  /// What has come of them and hasn't been taken yet.
  Items Drop() const;

  enum class StartFailDisassembleReasons {
    UNKNOWN,
    NO_ARTIFACT_IN_SLOT,
    IS_NO_STACKABLE,
    ACCOUNT_EXPIRED,
    REQUIRED_PICKUP_DROP,
  };
  /// Why he can't begin; `UNKNOWN` if he can.
  StartFailDisassembleReasons CheckStartDisassembleCommon() const;
  StartFailDisassembleReasons CheckStartDisassemblePart() const;

  /// Where the item was before; 0 if nobody knows.
  int32_t LastSlotId = 0;
  /// How the player has had the rewards shown last.
  bool SortByTypeRewardsEnabled = false;

 private:
  std::shared_ptr<const InfoMessage> _info;
  Ref<ArtifactData> _artifact;
};

class ManufactureAssistantEvents final : public AbstractMVCEvents {
 public:
  Event<> DismantleStatusChangedEvent;
  /// Anything that the player sees of him, the status too.
  Event<> InfoChangedEvent;
};
