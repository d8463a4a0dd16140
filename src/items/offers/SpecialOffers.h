#pragma once

#include "framework/time/DelayedCall.h"
#include "items/offers/OptionsOfferModel.h"

namespace protocol::services {
class ProtoGetSpecialOfferAns;
class ProtoGetSpecialOfferAns_SpecialOfferInfo;
}  // namespace protocol::services

/// What is on offer for this player alone, each for its own time.
class SpecialOffersModel final : public OptionsOfferModel {
 public:
  SpecialOffersModel(Ref<UserData> user, Ref<IGame> game);

  /// Those that still run, the first ones first, and no more than are allowed.
  Options Offers() const override;
  void SetOffers(const protocol::services::ProtoGetSpecialOfferAns& answer);

  bool OptionsViewed = false;
  /// On the way to them.
  int32_t UnseenOptionsCount() const;

 private:
  /// Empty if the bank doesn't know it.
  Ref<bank::BankOptionData> ConstructOption(
      const protocol::services::ProtoGetSpecialOfferAns_SpecialOfferInfo& info) const;

  const size_t _maxOffersCount;
};

class SpecialOffersEvents final : public OptionsOfferEvents {
 public:
  /// There are others, or one is over.
  Event<> SpecialOffersRequestedEvent;
  Event<> UnseenOptionsCountChangedEvent;
  /// The player's counters: there may be other offers for him now.
  Event<> UserTriggersChangedEvent;
  /// The endless list has come or gone, in whose place the way to the offers stands.
  Event<> NeedValidateEntryPointEvent;
};

class SpecialOffersController final : public OptionsOfferControllerBase {
 public:
  SpecialOffersController(Ref<SpecialOffersModel> model, Ref<SpecialOffersEvents> events)
      : AbstractController(std::move(model), std::move(events)) {}
  void Dispose() override;

  Ref<SpecialOffersModel> Model() const { return As<SpecialOffersModel>(AbstractController::Model()); }
  Ref<SpecialOffersEvents> Events() const { return As<SpecialOffersEvents>(AbstractController::Events()); }

  /// Asks for them.
  void GetSpecialOffer();
  void SetViewed(bool isViewed);

 private:
  void HandleRun() override;
  void RequestFirstData() override { GetSpecialOffer(); }
  void HandleStop() override;
  void HandleOffers(AnswerToken<protocol::services::ProtoGetSpecialOfferAns>& token);
  void HandleExpiration();
  void HandleTriggers() { Events()->UserTriggersChangedEvent(); }
  void HandleEndlessList() { Events()->NeedValidateEntryPointEvent(); }

  Ref<BackTime::DelayedCall> _delayedRequest;
  Ref<BackTime::DelayedCall> _delayedExpiration;
};
