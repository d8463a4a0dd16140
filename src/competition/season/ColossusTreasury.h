#pragma once

#include "competition/season/ColossusInfo.h"
#include "data/cost/Money.h"
#include "engine/Task.h"
#include "ui/lists/SelectableListElement.h"

class ArtifactData;
class TreasuryOptionListElement;
namespace protocol::colossus {
class ProtoBuyTreasuryItemAns;
class ProtoGetTreasuryOptionsAns;
}  // namespace protocol::colossus

/// What a colossus offers.
class TreasuryOptionListElementArgs final : public SelectableListElementArgs<TreasuryOptionListElement> {
 public:
  uint32_t OptionId = 0;
  Ref<::ArtifactData> ArtifactData;
  Money Price;
  /// How many are left.
  uint32_t Count() const { return _count; }
  void SetCount(uint32_t count) {
    _count = count;
    CallDataChangedEvent();
  }

 private:
  uint32_t _count = 0;
};

/// What the clan that holds a colossus can buy from him, for its golem.
class ColossusTreasuryModel final : public AbstractModel {
 public:
  using Options = std::vector<Ref<TreasuryOptionListElementArgs>>;

  explicit ColossusTreasuryModel(Ref<ColossusInfoModel> info);
  ~ColossusTreasuryModel() override;

  const Ref<ColossusInfoModel>& Info() const { return _info; }
  const Options& GetOptions() const { return _options; }
  void PopulateOptions(const Shared<protocol::colossus::ProtoGetTreasuryOptionsAns>& answer);

 private:
  const Ref<ColossusInfoModel> _info;
  Options _options;
};

class ColossusTreasuryEvents final : public AbstractMVCEvents {
 public:
  Event<> TreasuryOptionsRequestedEvent;
};

class ColossusTreasuryController final
    : public AbstractController<ColossusTreasuryModel, ColossusTreasuryEvents> {
 public:
  using Option = Ref<TreasuryOptionListElementArgs>;

  ColossusTreasuryController(Ref<ColossusTreasuryModel> model, Ref<ColossusTreasuryEvents> events);
  ~ColossusTreasuryController() override;

  void GetTreasuryOptions();
  /// Into the golem's chest. Who may not is told why.
  void BuyTreasuryOption(const Option& option);

 private:
  void HandleLoggedInAgain() override { GetTreasuryOptions(); }
  /// The key of a text; null if nothing is in the way.
  const char* FindRefusal(const TreasuryOptionListElementArgs& option) const;
  /// Once the chest has room.
  Task<> Buy(Option option);
  void HandleOptions(AnswerToken<protocol::colossus::ProtoGetTreasuryOptionsAns>& token);
  void HandleBought(AnswerToken<protocol::colossus::ProtoBuyTreasuryItemAns>& token, const Option& option);

  const Ref<ColossusService> _service;
  bool _isMakingRoom = false;
};
