#pragma once

#include <vector>

#include "framework/AbstractController.h"
#include "session/bank/BankOptionData.h"

class IGame;

/// A few of the bank's options that are offered together.
class OptionsOfferModel : public AbstractModel {
 public:
  using Options = std::vector<Ref<bank::BankOptionData>>;

  OptionsOfferModel(Ref<UserData> user, Ref<IGame> game);
  ~OptionsOfferModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }

  /// In the order in which they are shown.
  virtual Options Offers() const { return _offers; }
  /// Leaves out what the bank doesn't know, and what only a film pays for while there is none.
  void PopulateOptions(const std::vector<uint32_t>& optionIds);
  void RemoveOption(const Ref<bank::BankOptionData>& option);

 protected:
  const Options& AllOffers() const { return _offers; }
  void SetOffers(Options offers) { _offers = std::move(offers); }
  bool IsValid(const bank::BankOptionData& option) const;

 private:
  Ref<IGame> _game;
  Options _offers;
};

class OptionsOfferEvents : public AbstractMVCEvents {};

using OptionsOfferControllerBase = AbstractController<OptionsOfferModel, OptionsOfferEvents>;

/// Finds out what the offers bring, where nobody knows yet.
class OptionsOfferController final : public OptionsOfferControllerBase {
 public:
  using OptionsOfferControllerBase::OptionsOfferControllerBase;

 private:
  void HandleRun() override;
};
